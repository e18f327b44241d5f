namespace Lirra.Game;

public sealed partial class Offers
{
    /// <summary>An offer that takes part.</summary>
    public sealed class OfferEntity(OfferParameters offerParameters, Offers _offers) : IActivity
    {
        public readonly OfferParameters offerParameters = offerParameters;

        /// <summary>A window waits until the map is at rest, and whether a tap beside it will close it.</summary>
        bool _isShowView, _isMissclickClose;

        public ActivityParameters Parameters => offerParameters.activityParameters;

        static MechanicsAssistant Features => MechanicsAssistant.main;

        KelvoStore.IAP? Product => Features.store.GetIAPByID(offerParameters.priceInappId);

        /// <summary>Something to keep that comes with it: nobody needs a second one.</summary>
        InventoryObject? Keepsake => Product?.reward.Select(static element => InventoryObject.Find(element.itemId))
            .FirstOrDefault(static item => item is { type: InventoryObject.Type.Warbrobe });

        /// <summary>False when its time is over, or for who has what it is about.</summary>
        public bool IsForSale => Parameters.State != ActivityState.Completed && Keepsake?.HasRoomFor(1) != false;

        /// <summary>Until its time is over, also for who comes back in its last hours.</summary>
        bool HasSign => Parameters.State is ActivityState.Active or ActivityState.Finishing;

        /// <summary>The scheduler answers with the present state at once.</summary>
        internal void Enter()
        {
            Features.activity.RegisterActivity(this);
            KelvoStore.OnPurchaseCompletedEvent += OnPurchaseCompletedEvent;
            if (Keepsake is { } keepsake)
                EventsAssistant.main.AddInventoryListener(keepsake.itemId, OnKeepsakeCount);
        }

        public void OnActivityStateUpdated(ActivityState state)
        {
            if (state is ActivityState.Idle or ActivityState.Completed)
                Features.StartRoutine(RemoveSidebarItem());
            else if (HasSign)
                Features.StartRoutine(AddSidebarItem());
            // Whoever has closed the game before its window came sees it now, or its time would never run.
            if (state is ActivityState.Announce or ActivityState.Finishing || Parameters is { State: ActivityState.Active, IsTimerActive: false })
                EnqueueOfferView(isMissclickClose: false);
            _offers.OnOfferStateChangedEvent(Parameters.id, state);
        }

        /// <summary>It was bought for gold, or another profile has come.</summary>
        void OnKeepsakeCount(string item, long count)
        {
            if (HasSign)
                Features.StartRoutine(IsForSale ? AddSidebarItem() : RemoveSidebarItem());
        }

        IEnumerator AddSidebarItem()
        {
            while (LevelListUI.main == null)
                yield return null;
            if (!IsForSale)
                yield break;
            if (offerParameters.sidebarPrefab is not { } prefab || LevelListUI.main.HasSidebarRightItem(offerParameters.Guid))
                yield break;
            var widget = prefab.Object.Copy();
            widget.Get<OfferSidebarView>()?.Refresh(offerParameters.Guid);
            LevelListUI.main.AddSidebarRightItem(offerParameters.Guid, widget.Get<SidebarElement>()!);
        }

        IEnumerator RemoveSidebarItem()
        {
            while (LevelListUI.main == null)
                yield return null;
            LevelListUI.main.RemoveSidebarRightItem(offerParameters.Guid);
        }

        public bool IsViewEnqueued() => _isShowView;

        /// <summary>Shows the window now, or when the map is at rest.</summary>
        public void EnqueueOfferView(bool isMissclickClose)
        {
            if (OfferBaseUI.IsShown(offerParameters))
                return;
            if (_isShowView)
                _isMissclickClose &= isMissclickClose;
            else if (ServiceAssistant.main.IsServiceBusy())
                (_isShowView, _isMissclickClose) = (true, isMissclickClose);
            else
                ShowOfferView(isMissclickClose);
        }

        public void ShowOfferView(bool isMissclickClose)
        {
            if (!isMissclickClose)
                Features.activity.ActivateTimer(Parameters.id); // its time runs from here: the player has seen it, or doesn't need it
            if (IsForSale)
                OfferBaseUI.Show(offerParameters, isMissclickClose);
        }

        /// <summary>Ends when the window has closed, and with it the one of a reward bought there.</summary>
        public IEnumerator ShowWaitingView()
        {
            if (!_isShowView)
                yield break;
            _isShowView = false;
            ShowOfferView(_isMissclickClose);
            yield return Windows.Closed(offerParameters.pageType, PageType.RewardPopup);
        }

        public void ProcessOffer()
        {
            if (IsForSale && Product is { } product)
                Features.store.PurchaseOnce(product, Parameters.id);
        }

        public void OnPurchaseCompletedEvent(KelvoStore.IAP product)
        {
            if (product.id == offerParameters.priceInappId)
                Features.activity.SetState(this, ActivityState.Completed);
        }
    }
}

namespace Lirra.Game;

/// <summary>Invites to connect a social account, and thanks for it once.</summary>
public sealed class FbConnect : IMechanic
{
    const string SIDEBAR_ID = "FbConnect";

    /// <summary>Stands beside the map until the player is connected.</summary>
    public GameObject? sidebarPrefab;

    public Reward connectReward = new();

    /// <summary>Connected once: that is kept when the player leaves the network.</summary>
    public static bool ConnectedAcc => ProfileAssistant.main.local_profile.ConnectedFbAccount;

    public override void Start()
    {
        if (sidebarPrefab != null && !ConnectedAcc)
            StartCoroutine(AddSidebarWidgetRoutine());
    }

    public override void Reload()
    {
        LevelListUI.main?.RemoveSidebarRightItem(SIDEBAR_ID);
        Start();
    }

    IEnumerator AddSidebarWidgetRoutine()
    {
        while (LevelListUI.main == null)
            yield return null;
        if (!ConnectedAcc && !LevelListUI.main.HasSidebarRightItem(SIDEBAR_ID))
            LevelListUI.main.AddSidebarRightItem(SIDEBAR_ID, sidebarPrefab!.Copy().Get<SidebarElement>()!);
    }

    public void OnFacebookLoggedIn()
    {
        if (ConnectedAcc)
            return;
        ProfileAssistant.main.local_profile.OnFBConnected();
        LevelListUI.main?.RemoveSidebarRightItem(SIDEBAR_ID);
        RewardPlayer();
        ProfileAssistant.main.SaveUserInventory();
    }

    public void RewardPlayer() => ServiceAssistant.main.PushReward(new(connectReward)
    {
        rewardTitleType = RewardPopup.Title.FBConnect,
        SourceType = "fb",
        SourceData = "connect",
    }, forcePresent: true);
}

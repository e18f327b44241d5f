/*
 * Keeps the element views found below a slot's object and passes show, hide and mask calls on to
 * them.
 */
namespace Lirra.Game;

public sealed partial class Slot
{
    /// <summary>What hangs on the slot: portals, exits, hats.</summary>
    public sealed class SlotView
    {
        readonly List<ISlotElementView> elementsView = [];

        public bool visible { get; private set; } = true;

        public void Initialize(Slot slot)
        {
            // Emptied first, so that no view from an earlier call stays in the list.
            elementsView.Clear();
            slot.Object.GetAllBelow(elementsView, inactive: true);
        }

        public void Show() => SetVisible(true);
        public void Hide() => SetVisible(false);

        void SetVisible(bool value)
        {
            // A repeated Show or Hide ends here, so a portal's fade isn't started anew.
            if (visible == value)
                return;
            visible = value;
            foreach (var view in elementsView)
                if (!view.Exists())
                    continue;
                else if (value)
                    view.Show();
                else
                    view.Hide();
        }

        public void IgnoreMask()
        {
            foreach (var view in elementsView)
                view.OrNone()?.IgnoreMask();
        }
    }
}

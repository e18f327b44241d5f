namespace Lirra.Game;

public sealed partial class CrossBomb
{
    /// <summary>Seconds from one slot to the next.</summary>
    public const float PerChipDuration = 0.07f;

    /// <summary>One rocket. Those of one explosion share what they have hit, and what stops them.</summary>
    public sealed class Wave(int2 start, Side side, GameObject? fireball, List<Slot> breakSlots, List<Slot> crushedSlots, string jamType, int solutionId)
    {
        /// <summary>Slots that the picture of the rocket flies, off the screen at last.</summary>
        const int FlightSlots = 30;

        readonly int2 step = Utils.SideOffset(side);
        GameObject? thrown;
        CC.Action? action;

        /// <summary>It has met something that stops it.</summary>
        public bool withBreaker { get; private set; }

        public void ThrowRocket()
        {
            if (fireball == null)
                return;
            thrown = Assets.Copy(fireball.Name);
            thrown.Position = FieldAssistant.main.GetCoordPosition(start);
            thrown.Angle = Angles.Of(step.x, step.y);
            // Flying to the left it still has its light above.
            if (step.x < 0 && thrown.Get<SpriteView>() is { } picture)
                picture.FlipY = true;
            var way = new Vector3(step.x, step.y, 0) * ProjectParameters.main.slot_offset * FlightSlots;
            action = new CC.Sequence([new CC.ScaleTo(PerChipDuration, 1), new CC.MoveBy(FlightSlots * PerChipDuration, way), new CC.RemoveSelf()]);
            CC.Action.Run(thrown, action);
        }

        public void Stop()
        {
            if (!thrown.Exists())
                return;
            CC.Action.StopAction(action!);
            CC.Action.Run(thrown, new CC.Sequence(new CC.ScaleTo(0.5f, 0), new CC.RemoveSelf()));
        }

        /// <summary>Keeps the pieces on the rocket's way in place; returns them.</summary>
        public List<Chip> FreezeChips()
        {
            var freezed = new List<Chip>();
            var coord = start;
            for (var i = 0; i < Reach && IsInLevel(coord); i++, coord += step)
            {
                if (Slot.GetSlot(coord) is not { } slot)
                    continue;
                if (slot.outsideOfView)
                    break;
                Explosion.Freeze(slot, freezed);
                if (IsBreakSlot(slot))
                    break;
            }
            return freezed;
        }

        /// <summary>Hits the slot that the rocket has reached.</summary>
        /// <param name="force">the rocket leaves the slot: now it is hit in any case; before that, only what a hit would change at once</param>
        /// <returns>whether the rocket goes on</returns>
        public bool Spread(int path, bool force)
        {
            var coord = start + step * path;
            if (!IsInLevel(coord))
                return false;
            if (Slot.GetSlot(coord) is not { } slot)
                return true;
            if (slot.outsideOfView)
                return false;
            if (breakSlots.Contains(slot))
            {
                withBreaker = true;
                return false;
            }
            if (crushedSlots.Contains(slot))
                return true;
            if (!force && !slot.holder.IsBlocked(withDestroying: false) && slot.chip is not { destroyable: true, destroying: false })
                return !withBreaker;
            if (IsBreakSlot(slot))
            {
                breakSlots.Add(slot);
                withBreaker = true;
            }
            Crush(slot, solutionId, jamType);
            crushedSlots.Add(slot);
            return !withBreaker;
        }

        static bool IsInLevel(int2 coord)
            => LevelProfileUtils.Current is { } level && coord.x >= 0 && coord.y >= 0 && coord.x < level.width && coord.y < level.height;
    }
}

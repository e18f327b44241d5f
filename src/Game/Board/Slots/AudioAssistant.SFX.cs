/*
 * Chooses a sound clip for an event and plays it through the main AudioAssistant. A tap is judged
 * first by what blocks the slot and, if nothing does, by the piece in it; speech builds the clip's
 * name from the speaker, and target counters look theirs up. Where no clip fits, nothing is
 * played.
 */
namespace Lirra.Game;

public sealed partial class AudioAssistant
{
    /// <summary>Finds the sound that fits.</summary>
    public static class SFX
    {
        /// <summary>The player taps a slot: what lies there answers.</summary>
        public static void TouchingSlot(Slot? slot)
        {
            if (slot == null)
                return;
            var holder = slot.holder;
            // Contents already being destroyed don't block, so such a slot sounds like a free one.
            if (!holder.IsBlocked(withDestroying: false))
            {
                if (SoundOfFreeSlot(slot) is { } sound)
                    main.Shot(sound);
                return;
            }
            // This check and the next stand alone, while the chain after them plays one sound at
            // most. A blocked slot can thus give up to three sounds at once.
            if (holder.GetContent<ButtonsBank>() != null)
                main.Shot("ButtonsJarTouch ");
            if (holder.GetContent<Ladybug>() != null)
                main.Shot("LadybugTouch");
            // Branch goes before Block, and Block before foam. Foam of level 1 picks one of two
            // sounds by chance; any other level has a fixed one.
            if (holder.GetContent<Branch>() != null)
                main.Shot("TapOnRoots");
            else if (holder.GetContent<Block>() != null)
                main.Shot("TapOnBlock");
            else if (holder.GetContent<IFoam>() is { } foam)
                main.Shot(foam.level != 1 ? "TapOnTeardrop" : Dice.Value > 0.5f ? "CoffeeCorgiCrush" : "CoffeeCorgiGrow");
        }

        static string? SoundOfFreeSlot(Slot slot)
        {
            // An empty slot is silent unless the tea river runs through it.
            if (slot.chip is not { } chip)
                return TeaRiver.IsAt(slot.coord) ? "TapOnTeardrop" : null;
            // Wear is checked before the kind, so a cookie with wear sounds like a drop and not
            // like a cookie.
            if (chip.HasAnyWear())
                return "TapOnTeardrop";
            return chip.logic switch
            {
                SimpleChip or IBomb or MoveChip => "TapOnSimpleChipOrBooster",
                SugarChip sugar => sugar.type == SugarChip.SugarType.Oyster ? "TapOnOyster" : "TapOnSugar",
                CookieChip => "TapOnCookie",
                Spark => "SparkTouch",
                CoffeeCupChip => "TapOnCoffeeCup",
                WatchChip => "WatchTouch",
                SurpriseHat => "SurpriseHatTouch",
                _ => null,
            };
        }

        /// <summary>A murmur as somebody's words appear, one for each bubble. Who has no voice is silent.</summary>
        /// <param name="who">as in keys and ids: "lirra"</param>
        public static void Talking(string who, bool isHappy = false)
        {
            // "lirra" becomes "LirraTalk", or "LirraHappy" when happy. The test for an empty name
            // must come first, because who[0] would throw on it; a name without a clip plays
            // nothing.
            if (who != "" && $"{char.ToUpperInvariant(who[0])}{who[1..]}{(isHappy ? "Happy" : "Talk")}" is var voice && SoundClip.Exists(voice))
                main.Shot(voice);
        }

        /// <summary>A target's counter moved; some are silent.</summary>
        public static void TargetsCounterChanging(UIWords.Keys key)
        {
            if (TargetKinds.FindSound(key) is { } sound)
                main.Shot(sound);
        }
    }
}

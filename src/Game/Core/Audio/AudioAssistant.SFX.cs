/*
 * Turns a counter's key into the name of an effect and has the assistant play it. The names come
 * from one switch, and a key without an arm there gives null, so nothing is played.
 */
namespace Lirra.Game;

public sealed partial class AudioAssistant
{
    /// <summary>Finds the sound that fits.</summary>
    public static class SFX
    {
        /// <summary>The player taps a slot: what lies there answers.</summary>
        public static void TouchingSlot(Slot? slot) { }

        /// <summary>A target's counter moved; some are silent.</summary>
        public static void TargetsCounterChanging(UIWords.Keys key)
        {
            // Shot ignores a name whose delay is still running. Keys that share a name therefore
            // share that delay: if the red and the blue counter move together, the second call is
            // dropped and one sound is heard.
            if (SoundOf(key) is { } sound)
                main.Shot(sound);
        }

        static string? SoundOf(UIWords.Keys key) => key switch
        {
            UIWords.Keys.ChipRedCount or UIWords.Keys.ChipGreenCount or UIWords.Keys.ChipBlueCount
                or UIWords.Keys.ChipYellowCount or UIWords.Keys.ChipPurpleCount or UIWords.Keys.ChipPinkCount
                or UIWords.Keys.ChipButtonCount or UIWords.Keys.ChipCrossBombCount or UIWords.Keys.ChipSimpleBombCount
                or UIWords.Keys.ChipLadybirdCount or UIWords.Keys.ChipColorBombCount or UIWords.Keys.ChipSurpriseHatCount
                or UIWords.Keys.AllBoostersCount
                or UIWords.Keys.IceCount or UIWords.Keys.LadybugCount or UIWords.Keys.PartitionCount => "TargetsCounterChanging",
            UIWords.Keys.ChipCookieCount => "TargetsCookieChanging",
            UIWords.Keys.ChipSugarCount or UIWords.Keys.ChipSugar2Count or UIWords.Keys.ChipSugar3Count => "TargetsSugarChanging",
            UIWords.Keys.BlockCount => "TargetsBlockChanging",
            UIWords.Keys.TreasuresCount => "TargetsCheshireChanging",
            _ => null,
        };
    }
}

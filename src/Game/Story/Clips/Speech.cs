namespace Lirra.Game;

/// <summary>A bubble over an object, placed by whatever camera is bound to the clip; without one by the map's.</summary>
public sealed class BubbleControl : TimelineClip
{
    public enum BubbleTip { Left = 0, Right = 1, BottomLeft = 2, BottomRight = 3 }

    public LocalizedString message;
    public BubbleTip bubbleTip;

    /// <summary>From the object, in the units of the scene's space.</summary>
    public Vector2 offset;

    string text = "";
    PlayableBubble? obj;

    protected override void Open() => text = message.GetLocalizedString();

    protected override void Begin()
    {
        obj = Bubbles.Make(text, bubbleTip is BubbleTip.Right or BubbleTip.BottomRight, bubbleTip is BubbleTip.BottomLeft or BubbleTip.BottomRight);
        obj?.ShowWithAnimation();
    }

    protected override void Step() => Bubbles.Place(obj, Target, offset, Director);

    protected override void End(bool cut) => Bubbles.Remove(ref obj, withAnimation: !cut && !Director.IsJumping);
}

/// <summary>A line of the scene: as a subtitle with its speaker's name, or in a bubble over an object. A tap goes on to its end.</summary>
public sealed class SubtitleControl : TimelineClip
{
    public LocalizedString message;

    /// <summary>Who says it, by the name's key; the voice is heard as the line appears.</summary>
    public string speaker = "";

    /// <summary>The sound with which it is said, where the speaker's usual voice doesn't fit: FayenHalt.</summary>
    public string voice = "";

    public SubtitlesPopup.HeaderAlign align;

    /// <summary>Name of the object over which it stands as a bubble.</summary>
    public string customTargetBubble = "";

    public bool showWithAnimation = true, hideWithAnimation = true, skipable = true;

    /// <summary>From the object, in the units of the scene's space.</summary>
    public Vector2 offset;

    /// <summary>The speaker's number on the subtitles' page, where none is named.</summary>
    public int presetIdx;

    string text = "";
    PlayableBubble? playableBubble;
    GameObject? targetTransform;
    bool active;

    protected override bool IsAboutNobody => true;

    protected override void Open() => text = message.GetLocalizedString();

    protected override void Begin()
    {
        active = false;
        if (customTargetBubble == "")
            return;
        playableBubble = Bubbles.Make(text, align is SubtitlesPopup.HeaderAlign.Right or SubtitlesPopup.HeaderAlign.BottomRight,
            align is SubtitlesPopup.HeaderAlign.BottomLeft or SubtitlesPopup.HeaderAlign.BottomRight);
        if (showWithAnimation)
            playableBubble?.ShowWithAnimation();
        targetTransform = Director.Find(customTargetBubble) as GameObject;
        if (targetTransform == null)
            Log.Error($"Target not found! ({customTargetBubble})");
        active = true;
        Speak();
    }

    protected override void Step()
    {
        if (!active && CPanel.uiAnimation == 0 && Time < Length)
        {
            SubtitlesPopup.Show(text, align, speaker != "" ? SubtitlesPopup.FindPreset(speaker) : presetIdx, immediate: !showWithAnimation);
            active = true;
            Speak();
        }
        Bubbles.Place(playableBubble, targetTransform, offset, Director);
        if (skipable && Pointer.WentDown && Time < Length && !Director.IsJumping)
            Director.Time += Length - Time;
    }

    void Speak()
    {
        if (IsMissed)
            return;
        if (voice != "")
            AudioAssistant.main.Shot(voice);
        else
            AudioAssistant.SFX.Talking(speaker);
    }

    protected override void End(bool cut)
    {
        if (customTargetBubble != "")
            Bubbles.Remove(ref playableBubble, hideWithAnimation && !cut && !Director.IsJumping);
        else if (active)
            SubtitlesPopup.Hide(immediate: cut || !hideWithAnimation);
        active = false;
    }
}

static class Bubbles
{
    public static PlayableBubble? Make(string text, bool flipX, bool flipY)
    {
        if (Content.GetItem<PlayableBubble>("PlayableBubble") is not { } bubble)
            return null;
        bubble.Object.SetParent(ServiceAssistant.main.uiCanvas.Object, keepWorld: false);
        bubble.SetText(text);
        bubble.SetFlip(flipX, flipY);
        return bubble;
    }

    public static void Place(PlayableBubble? bubble, GameObject? target, Vector2 offset, Director director)
    {
        if (bubble.Exists() && target.Exists() && Location.main?.mainCamera is { } camera)
            bubble.PlaceOver(target.Position + director.ToWorld(offset) - director.ToWorld(default), camera);
    }

    public static void Remove(ref PlayableBubble? bubble, bool withAnimation)
    {
        if (bubble.Exists())
            if (withAnimation && bubble.Object.IsActiveInTree)
                bubble.DestroyWithAnimation();
            else
                bubble.Destroy();
        bubble = null;
    }
}

/*
 * Keeps a figure's settings and builds the live skeleton from them on the first read of Live.
 * Setting different data drops that skeleton together with what its tracks play.
 */
namespace Lirra.Runtime;

/// <summary>What both views of figures do alike: the live figure is made when first needed, and anew for other data.</summary>
sealed class SkeletonHolder(Component owner)
{
    Skeleton? live;
    SkeletonData? data;
    string skin = "";

    public SkeletonData? Data
    {
        get => data;
        set
        {
            if (data == value)
                return;
            data = value;
            live = null;
        }
    }

    /// <summary>
    /// Read only while the live figure is being built; a later change shows only after other data
    /// is set.
    /// </summary>
    public string Animation { get; set; } = "";

    public FigureLook? Look
    {
        get;
        set
        {
            field = value;
            live?.Look = value;
        }
    }

    public string Skin
    {
        get => skin;
        set
        {
            // Checked before anything is stored, so a throw here leaves the old skin; without
            // data, any name is kept unchecked.
            data?.CheckSkin(value);
            if (live != null)
                live.Skin = value;
            skin = value;
        }
    }

    public bool FlipX { get; set; }
    public bool FlipY { get; set; }

    /// <summary>
    /// Both flips are copied on each read, overwriting flips set directly on the skeleton.
    /// </summary>
    public Skeleton Live
    {
        get
        {
            if (live == null)
            {
                live = new(data ?? throw new InvalidOperationException($"{owner} has no skeleton data")) { Skin = skin, Look = Look };
                if (Animation != "")
                    live.State.Set(0, Animation, true);
                live.Apply();
            }
            (live.FlipX, live.FlipY) = (FlipX, FlipY);
            return live;
        }
    }
}

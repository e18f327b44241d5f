namespace Lirra.Game;

/// <summary>Passes a click on to other objects. Rings of them handle one click once each.</summary>
public sealed class TouchMultiplexor : Component
{
    static readonly HashSet<GameObject> _reseivers = [];

    public GameObject[] transforms = [];

    protected override void OnEnable() => _reseivers.Clear();

    public void OnClick()
    {
        if (!_reseivers.Add(Object))
            return;
        StartRoutine(ForgetRoutine());
        foreach (var receiver in transforms)
            if (receiver.Exists() && receiver != Object)
                receiver.Send(nameof(OnClick));
    }

    static IEnumerator ForgetRoutine()
    {
        yield return null;
        _reseivers.Clear();
    }
}

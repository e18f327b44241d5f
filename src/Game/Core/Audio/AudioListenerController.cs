namespace Lirra.Game;

/// <summary>While its object is active, the map hears; else the place of the sounds themselves does.</summary>
public sealed class AudioListenerController : Component
{
    SoundListener? audioListenerInMap, audioListenerInLevel;

    protected override void OnCreate() => (audioListenerInMap, audioListenerInLevel) = (Get<SoundListener>(), AudioAssistant.main.Get<SoundListener>());

    protected override void OnEnable() => Hear(onMap: true);

    protected override void OnDisable() => Hear(onMap: false);

    void Hear(bool onMap)
    {
        if (audioListenerInMap.Exists())
            audioListenerInMap.Enabled = onMap;
        if (audioListenerInLevel.Exists())
            audioListenerInLevel.Enabled = !onMap;
    }
}

namespace Lirra.Game;

/// <summary>A lost duel says why it was lost; after other levels the label keeps its own words.</summary>
public sealed class VerdictWords : Component
{
    string usual = "";

    protected override void OnEnable()
    {
        var label = Get<DinaLabel>()!;
        if (usual == "")
            usual = label.key;
        label.key = Duel.Verdict != "" ? Duel.Verdict : usual;
        label.UpdateLabel();
    }
}

namespace Lirra.Game;

/// <summary>Lets a template decide whether one more of its kind may be made in a slot. Asked of the template itself.</summary>
public interface IConditionGenerate
{
    bool CanGenerate(int2 coord);
}

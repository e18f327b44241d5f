namespace Lirra.Game;

/// <summary>Something on screen that can be brought up to date.</summary>
public interface IRefresh
{
    void Refresh();
}

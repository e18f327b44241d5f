/*
 * Switches four sets of objects on or off when enabled, by the current level's difficulty and then
 * by its type. The order counts: RefreshDifficult sets the three difficulty sets, and RefreshType
 * overrides them for a secret level. Without a current level everything stays as it is.
 */
namespace Lirra.Game;

/// <summary>Shows those decorations that fit the current level: by how hard it is, or that it is a secret one.</summary>
public sealed class LevelTypeMask : Component
{
    public GameObject[] easy = [], hard = [], veryHard = [], secret = [];

    protected override void OnEnable()
    {
        if (LevelProfileUtils.Current is not { } level)
            return;
        RefreshDifficult(level.hardLevel);
        RefreshType(level.LevelType);
    }

    public void RefreshDifficult(LevelProfile.Difficult difficult)
    {
        SetArray(easy, difficult is not (LevelProfile.Difficult.Hard or LevelProfile.Difficult.VeryHard));
        SetArray(hard, difficult == LevelProfile.Difficult.Hard);
        SetArray(veryHard, difficult == LevelProfile.Difficult.VeryHard);
    }

    public void RefreshType(LevelProfile.Type levelType)
    {
        if (levelType == LevelProfile.Type.Secret)
        {
            // A secret level that is also Hard had its hard set switched on just before; here it
            // goes off again.
            SetArray(easy, false);
            SetArray(hard, false);
            SetArray(veryHard, false);
        }
        SetArray(secret, levelType == LevelProfile.Type.Secret);
    }

    static void SetArray(GameObject[] objects, bool active)
    {
        foreach (var item in objects)
            if (item.Exists())
                item.IsActive = active;
    }
}

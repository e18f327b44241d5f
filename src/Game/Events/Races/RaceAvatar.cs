using System.Globalization;

namespace Lirra.Game;

/// <summary>Somebody's head with the medal of the place, in a list or on the podium.</summary>
public sealed class RaceAvatar : Component
{
    /// <summary>The size on the podium.</summary>
    public float pedestalScale = 1.6f;

    public Image medalImage = null!;
    public Label medalText = null!;
    public Sprite? goldenMedal, silverMedal, bronzeMedal, noMedal;

    /// <summary>Shown only in the list.</summary>
    public GameObject? nameText;

    /// <summary>What makes the player's own head stand out.</summary>
    public GameObject[] effects = [];

    public void SetPlace(int place)
    {
        medalImage.Sprite = place switch { 1 => goldenMedal, 2 => silverMedal, 3 => bronzeMedal, _ => noMedal };
        medalText.Text = place.ToString(CultureInfo.InvariantCulture);
    }

    public void SetEffectsActive(bool active)
    {
        foreach (var effect in effects)
            effect.IsActive = active;
    }

    public void DisableAll()
    {
        SetEffectsActive(false);
        medalImage.Object.IsActive = medalText.Object.IsActive = false;
        nameText?.IsActive = false;
    }

    public void EnterPedestalMode()
    {
        DisableAll();
        Object.LocalScale = new(pedestalScale);
    }
}

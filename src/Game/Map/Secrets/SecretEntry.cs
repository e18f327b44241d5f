namespace Lirra.Game;

/// <summary>Where a secret is on the map. The first tap finds it, the next one enters.</summary>
public sealed class SecretEntry : Component
{
    public string secretId = "";

    /// <summary>Where its pin sticks.</summary>
    public Vector2 secretPinOffset;

    /// <summary>Glimmers while it can't be opened yet.</summary>
    public GameObject? glimmer;

    /// <summary>How the place looks when it has been opened.</summary>
    public Sprite? openPicture;

    ISecretEntity? SecretEntity;
    SecretPin? secretPin;
    bool isSecretEnabled;

    protected override void OnEnable()
    {
        SecretEntity = MechanicsAssistant.main.secrets.GetSecretEntity(secretId);
        isSecretEnabled = MechanicsAssistant.main.secrets.IsActive && SecretEntity is { IsValid: true };
        glimmer?.IsActive = isSecretEnabled && !SecretEntity!.IsOpened;
        if (!isSecretEnabled)
            return;
        if (SecretEntity is { IsFound: true, IsOpened: true })
            ShowOpen();
        if (SecretEntity is SecretLevel { IsFound: true })
            CreatePin();
        secretPin?.SetDone(SecretEntity!.IsDone);
    }

    void ShowOpen()
    {
        glimmer?.IsActive = false;
        if (openPicture != null)
            Get<SpriteView>()?.Sprite = openPicture;
    }

    void CreatePin()
    {
        if (secretPin.Exists())
            return;
        secretPin = Content.GetItem<SecretPin>("SecretPin")!;
        secretPin.Object.SetParent(Object);
        secretPin.Object.LocalPosition = new(secretPinOffset, 0);
        secretPin.SetDone(SecretEntity!.IsDone);
        if (Get<Renderer>() is { } picture)
            secretPin.AddSortingOrder(picture.Order + 1);
    }

    /// <summary>The map hears taps.</summary>
    public void OnClick()
    {
        if (!isSecretEnabled || SecretEntity is not { } secret)
            return;
        var (wasFound, analytics) = (secret.IsFound, MechanicsAssistant.main.analytics);
        if (!wasFound)
        {
            analytics.SendDesignEvent("secret_found", secretId);
            secret.IsFound = true;
        }
        if (!wasFound && secret is SecretLevel)
        {
            CreatePin();
            secretPin!.ShowAnimation();
            SecretFoundPopup.Show(this);
        }
        else if (secret.IsOpened)
        {
            analytics.SendDesignEvent("secret_opened", secretId);
            ShowOpen();
            secret.EnterSecret();
        }
        else
        {
            analytics.SendDesignEvent("secret_closed", secretId);
            HintUI.ShowHint(new(secretPin.OrNone()?.Object ?? Object, secret.GetLockString(), HintUI.Side.Auto));
            secretPin.OrNone()?.Pump();
        }
        AudioAssistant.main.Shot("SecretTap");
    }
}

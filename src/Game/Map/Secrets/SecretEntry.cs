/*
 * Runs one secret's spot on the map, from its look to what a tap does. On enabling, it looks the
 * secret up by `secretId` and sets glimmer, picture, animation and pin from its state; OnClick
 * later changes that state and updates the look to match. `isSecretEnabled` and `appearCondition`
 * must both allow a tap. The animation is chosen on enabling and again when the awaited event
 * fires, until OnDisable stops listening.
 */
namespace Lirra.Game;

/// <summary>Where a secret is on the map. The first tap finds it, the next one enters.</summary>
public sealed class SecretEntry : Component
{
    /// <summary>What has to happen on the map before it can be found.</summary>
    public sealed class ActionCondition
    {
        public enum ActionType { None = 0, Object2DEvent = 1 }

        public ActionType actionType;

        /// <summary>Has to have reacted.</summary>
        public Object2DInteraction? object2DInteraction;

        /// <summary>
        /// With Object2DEvent but no interaction set, this is never true, so the secret can't be
        /// tapped.
        /// </summary>
        public bool Holds => actionType == ActionType.None || object2DInteraction is { IsEventFired: true };
    }

    public string secretId = "";
    public ActionCondition appearCondition = new();

    /// <summary>A secret that moves; each animation may be missing.</summary>
    public SkeletonView? skeletonAnimation;
    /// <summary>
    /// An empty name means that there is no such animation.
    /// </summary>
    public string appearAnimation = "", idleAnimation = "", openAnimation = "";

    /// <summary>Where its pin sticks.</summary>
    public Vector2 secretPinOffset;

    /// <summary>Glimmers while it can't be opened yet.</summary>
    public GameObject? glimmer;

    /// <summary>How the place looks when it has been opened.</summary>
    public Sprite? openPicture;

    ISecretEntity? SecretEntity;
    SecretPin? secretPin;
    /// <summary>
    /// True only if `SecretEntity` was found and is valid, which the `!` marks below rely on.
    /// </summary>
    bool isSecretEnabled;

    protected override void OnEnable()
    {
        SecretEntity = MechanicsAssistant.main.secrets.GetSecretEntity(secretId);
        isSecretEnabled = MechanicsAssistant.main.secrets.IsActive && SecretEntity is { IsValid: true };
        // Set before the early return, so that a disabled secret's glimmer is put out too.
        glimmer?.IsActive = isSecretEnabled && !SecretEntity!.IsOpened;
        if (!isSecretEnabled)
            return;
        if (SecretEntity is { IsFound: true, IsOpened: true })
            ShowOpen();
        appearCondition.object2DInteraction?.OnEventFiredEvent += RefreshAppearance;
        RefreshAppearance();
        if (SecretEntity is SecretLevel { IsFound: true })
            CreatePin();
        // A pin left from an earlier enabling isn't made anew by CreatePin, so its mark is brought
        // up to date here.
        secretPin?.SetDone(SecretEntity!.IsDone);
    }

    /// <summary>
    /// Removing a handler that was never added does nothing, so this also suits a secret that was
    /// not enabled.
    /// </summary>
    protected override void OnDisable() => appearCondition.object2DInteraction.OrNone()?.OnEventFiredEvent -= RefreshAppearance;

    void RefreshAppearance()
    {
        if (skeletonAnimation == null || !appearCondition.Holds)
            return;
        if (SecretEntity is { IsFound: true, IsOpened: true })
            RestOpen();
        else if (appearAnimation != "")
        {
            // Appears once, then idles: the loop is queued on the same track 0 behind it.
            SpineUtils.Play(skeletonAnimation, appearAnimation, isLoop: false);
            if (idleAnimation != "")
                skeletonAnimation.State.Add(0, idleAnimation, loop: true);
        }
        else if (idleAnimation != "")
            SpineUtils.Play(skeletonAnimation, idleAnimation, isLoop: true);
    }

    void RestOpen()
    {
        if (skeletonAnimation != null && openAnimation != "")
            SpineUtils.JumpEnd(skeletonAnimation, openAnimation);
    }

    void ShowOpen()
    {
        glimmer?.IsActive = false;
        if (openPicture != null)
            Get<SpriteView>()?.Sprite = openPicture;
    }

    void CreatePin()
    {
        // One pin and one tap area for each place, however often it is enabled.
        if (secretPin.Exists())
            return;
        secretPin = Content.GetItem<SecretPin>("SecretPin")!;
        secretPin.Object.SetParent(Object);
        secretPin.Object.LocalPosition = new(secretPinOffset, 0);
        secretPin.SetDone(SecretEntity!.IsDone);
        // One above the place's own picture, so that the pin isn't hidden by it.
        if (Get<Renderer>() is { } picture)
            secretPin.AddSortingOrder(picture.Order + 1);
        // Whoever taps the pin means the place. However small that is drawn, its pin is as large as the others.
        var (area, pin) = (Object.Add<BoxCollider>(), secretPin.question.LocalBounds.Moved(Matrix4x4.CreateScale(secretPin.Object.LocalScale)));
        (area.Offset, area.Size) = (secretPinOffset + new Vector2(pin.Center.X, pin.Center.Y), new(pin.Size.X, pin.Size.Y));
    }

    /// <summary>The map hears taps.</summary>
    public void OnClick()
    {
        if (!isSecretEnabled || !appearCondition.Holds || SecretEntity is not { } secret)
            return;
        // Read before `IsFound` is set below; read later, a first tap would pass for a second one.
        var (wasFound, analytics) = (secret.IsFound, MechanicsAssistant.main.analytics);
        if (!wasFound)
        {
            analytics.SendDesignEvent("secret_found", secretId);
            // The setter also saves the player's inventory.
            secret.IsFound = true;
        }
        // Only a SecretLevel stops at being found. Any other secret goes on in the same first tap,
        // to be entered if open or to say why it is locked.
        if (!wasFound && secret is SecretLevel)
        {
            CreatePin();
            secretPin!.ShowAnimation();
            SecretFoundPopup.Show(this);
        }
        else if (secret.IsOpened)
        {
            analytics.SendDesignEvent("secret_opened", secretId);
            // OnEnable gave the open look only if the secret was already found and open then, so
            // it is set here as well.
            ShowOpen();
            RestOpen();
            secret.EnterSecret();
        }
        else
        {
            analytics.SendDesignEvent("secret_closed", secretId);
            // Points at the pin if there is one, else at the place. A condition parameter of "4"
            // names level 5 in the text; one that isn't a number gives an empty text.
            HintUI.ShowHint(new(secretPin.OrNone()?.Object ?? Object, secret.GetLockString(), HintUI.Side.Auto));
            secretPin.OrNone()?.Pump();
        }
        // Heard after each of the three outcomes, but not for a tap turned away at the top.
        AudioAssistant.main.Shot("SecretTap");
    }
}

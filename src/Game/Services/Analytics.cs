namespace Lirra.Game;

/// <summary>Reports what happens to the maker. No service is set up, so nothing leaves the device.</summary>
public sealed partial class Analytics : IMechanic
{
    /// <summary>Whether the player gains or spends.</summary>
    public enum FlowType { Source = 0, Sink = 1 }

    public readonly LoginEvent onFacebookLogin = new();

    /// <summary>What the level being played will report at its end; null before the first level.</summary>
    public AWSEvent.LevelFinishData? LevelEventData { get; private set; }

    public void StartLevelEvent() => LevelEventData = new();

    public void FinishLevelEvent() { }

    public void SendDesignEvent(string eventId, string value) { }
    public void SendDesignEvent(string eventId, long value) { }
    public void SendDesignEvent(string eventId, float value) { }

    public void SendResourceEvent(FlowType flowType, string itemId, long count, string sourceType, string sourceData) { }

    /// <param name="product">what the platform's store says of it, if it knows it</param>
    public void SendBusinessEvent(PlatformStore.Product? product, KelvoStore.IAP iap, string sourceType, string receipt, string signature) { }

    public void SendAppsFlyerLevelAchieved(int levelNumber) { }

    public bool IsFirebaseInitialized() => false;

    public void SetCustomCrashValue(string key, string value) { }

    public void SetCustomException(Exception exception) { }

    public bool IsVideoAvailable() => false;

    public bool IsFacebookLoggedIn() => false;

    /// <summary>The answer comes through <see cref="onFacebookLogin"/>.</summary>
    public void FacebookLogin() => onFacebookLogin.Invoke(false);

    public void FacebookLogout() { }

    public sealed class LoginEvent : News<bool>;
}

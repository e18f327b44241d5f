using System.Text.Json;

namespace Lirra.Game;

/// <summary>
/// Reports what happens in the game, to the services that are set up for it. It also has the videos that pay, and the player's social
/// account.
/// </summary>
public sealed partial class Analytics : IMechanic
{
    /// <summary>Whether the player gains or spends.</summary>
    public enum FlowType { Source = 0, Sink = 1 }

    const string PartitionKey = "partitionKey";

    /// <summary>For the service that takes the records.</summary>
    public string IdentityPoolId = "YourIdentityPoolId", CognitoIdentityRegion = "eu-west-1", KinesisRegion = "eu-west-1", KinesisStreamName = "";

    /// <summary>Null for none: then nothing is recorded.</summary>
    public static ReportService? Service { get; set; } = new PracticeReports();

    AWSEvent? _baseAwsEvent;

    /// <summary>Seconds since 1970.</summary>
    long _sessionStart;

    bool _isLandscape;
    DateTimeOffset _orintationTime;

    static UserProfile Profile => ProfileAssistant.main.local_profile;
    static long Now => DeviceClock.Now.ToUnixTimeSeconds();

    public override void Awake()
    {
        InitializeVideo();
        InitializeRecords();
        FacebookInitialize();
        InitializeCrashReports();
        InitOrientationTracker();
    }

    void InitializeRecords()
    {
        if (Service is not { } service)
            return;
        service.Open(this);
        _baseAwsEvent = CreateBaseEvent(service.TakesIds);
        _sessionStart = Now;
        SendDesignEvent(Profile.SessionId == 1 ? "game_session:first_launch_app" : "game_session:launch_app", Now);
    }

    public override void OnApplicationFocus(bool focus)
    {
        if (focus)
        {
            SendDesignEvent("game_session:resume_app", Now);
            _sessionStart = Now;
            return;
        }
        SendDesignEvent("game_session:duration", Now - _sessionStart);
        SendDesignEvent("game_session:suspend_app", Now);
        SendOrientationEvent(_isLandscape);
    }

    public void SendDesignEvent(string eventId, string value) => Put(new AWSEvent.DesignStringData { event_id = eventId, value = value, ui = CurrentUI });
    public void SendDesignEvent(string eventId, long value) => Put(new AWSEvent.DesignLongData { event_id = eventId, value = value, ui = CurrentUI });
    public void SendDesignEvent(string eventId, float value) => Put(new AWSEvent.DesignFloatData { event_id = eventId, value = value, ui = CurrentUI });

    /// <summary>An item that the player gained or spent.</summary>
    /// <param name="sourceType">where it came from or went to</param>
    public void SendResourceEvent(FlowType flowType, string itemId, long count, string sourceType, string sourceData) => Put(new AWSEvent.ResourceData
    {
        flow_type = flowType == FlowType.Source ? "source" : "sink",
        currency = itemId,
        amount = count,
        item_type = sourceType,
        item_id = sourceData,
    });

    /// <summary>The page in front.</summary>
    static string CurrentUI => UIAssistant.main is { } pages ? pages.GetCurrentPage().ToString() : "";

    void Put(AWSEvent.IBaseData data)
    {
        if (_baseAwsEvent != null)
            PutRecord(CreateEvent(data));
    }

    void PutRecord(AWSEvent record) => Service?.PutRecord(KinesisStreamName, PartitionKey, JsonSerializer.SerializeToUtf8Bytes(record, RecordFormat.Default.AWSEvent));

    // How long the screen was wide or high

    void InitOrientationTracker()
    {
        UIAssistant.onScreenResize += OnScreenResize;
        (_isLandscape, _orintationTime) = (!Screen.IsPortrait, DeviceClock.Now);
    }

    void OnScreenResize()
    {
        if (MechanicsAssistant.main.OrNone()?.analytics != this)        // the game that this one belonged to has ended
            UIAssistant.onScreenResize -= OnScreenResize;
        else if (Screen.IsPortrait == _isLandscape)
            SendOrientationEvent(!Screen.IsPortrait);
    }

    void SendOrientationEvent(bool isLandscape)
    {
        SendDesignEvent(_isLandscape ? "screen_orientation_landscape" : "screen_orientation_portrait", (long)(DeviceClock.Now - _orintationTime).TotalSeconds);
        (_isLandscape, _orintationTime) = (isLandscape, DeviceClock.Now);
    }
}

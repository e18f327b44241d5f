namespace KelvoDeskSDK;

/// <summary>How a call ended. The first five are the server's own words.</summary>
public enum ResponseCode
{
    Ok = 0,
    OtherError = 1,
    ServerException = 2,
    LogicError = 3,
    UnknownProject = 4,
    HttpError = 5,
    ParseError = 6,
}

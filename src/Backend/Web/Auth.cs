using System.Text;

namespace KelvoDeskSDK.Web;

/// <summary>Says who is asking.</summary>
public interface Auth
{
    /// <summary>The value of the header "Authorization". It belongs into no log.</summary>
    string AuthString { get; }
}

public sealed class BasicAuth(string userName, string password) : Auth
{
    public string UserName { get; } = userName;
    public string Password { get; } = password;

    public string AuthString => "Basic " + Convert.ToBase64String(Encoding.UTF8.GetBytes($"{UserName}:{Password}"));
}

public sealed class TokenAuth(string token) : Auth
{
    public string Token { get; } = token;

    public string AuthString => "Bearer " + Token;
}

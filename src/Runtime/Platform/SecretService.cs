using System.Text;
using Tmds.DBus.Protocol;

namespace Lirra.Runtime;

/// <summary>The keyring of a Linux desktop, whichever program it is that answers there.</summary>
/// <param name="address">of the bus on which it is; null for the user's own</param>
sealed class SecretService(string? address = null) : Vault
{
    const string Service = "org.freedesktop.secrets", Root = "/org/freedesktop/secrets", Usual = Root + "/aliases/default", None = "/";
    const string ServiceCalls = "org.freedesktop.Secret.Service", CollectionCalls = "org.freedesktop.Secret.Collection", ItemCalls = "org.freedesktop.Secret.Item";

    /// <summary>The game waits no longer than this, and only once.</summary>
    static readonly TimeSpan patience = TimeSpan.FromSeconds(1);

    delegate void Arguments(ref MessageWriter writer);

    delegate T Answer<T>(ref Reader reader);

    bool isSilent;

    /// <summary>Goes on when the game has stopped waiting: right after the user's login the service may only just be starting.</summary>
    Task<string?>? reading;

    /// <summary>Asks the user to open the keyring; the question goes when this is closed.</summary>
    DBusConnection? asking;

    static Dictionary<string, string> Attributes => new() { ["application"] = Name };

    public override string? Read()
    {
        if (isSilent)
            return null;
        var wait = reading == null ? patience : TimeSpan.Zero;
        reading ??= Ask(FindText);
        try
        {
            return Await(reading, wait);
        }
        catch (TimeoutException)
        {
            throw new ClosedException("the system's keyring doesn't answer yet");
        }
        finally
        {
            if (reading.IsCompleted)
                reading = null;
        }
    }

    async Task<string?> FindText(DBusConnection bus)
    {
        var (open, closed) = await Call(bus, Root, ServiceCalls, "SearchItems", "a{ss}", static (ref writer) => WriteAttributes(ref writer),
            static (ref reader) => (reader.ReadArrayOfObjectPath(), reader.ReadArrayOfObjectPath()));
        if (open.Length == 0 && closed.Length > 0)
        {
            await AskToOpen(closed);
            throw new ClosedException();
        }
        if (open.Length == 0)
            return null;
        var session = await OpenSession(bus);
        return await Call(bus, open[0].ToString(), ItemCalls, "GetSecret", "o", (ref writer) => writer.WriteObjectPath(session), static (ref reader) =>
        {
            reader.AlignStruct();
            reader.ReadObjectPathAsString();
            reader.ReadArrayOfByte();
            return Encoding.UTF8.GetString(reader.ReadArrayOfByte());
        });
    }

    public override bool TryWrite(string text)
    {
        try
        {
            return !isSilent && Await(Ask(bus => Keep(bus, text)), patience);
        }
        catch (TimeoutException)
        {
            isSilent = true;
            return false;
        }
    }

    static async Task<bool> Keep(DBusConnection bus, string text)
    {
        var session = await OpenSession(bus);
        var item = await Call(bus, Usual, CollectionCalls, "CreateItem", "a{sv}(oayays)b", (ref writer) =>
        {
            writer.WriteDictionary(new Dictionary<string, VariantValue>
            {
                [ItemCalls + ".Label"] = Name,
                [ItemCalls + ".Attributes"] = new Dict<string, string>(Attributes),
            });
            writer.WriteStructureStart();
            writer.WriteObjectPath(session);
            writer.WriteArray(Array.Empty<byte>());
            writer.WriteArray(Encoding.UTF8.GetBytes(text));
            writer.WriteString("text/plain");
            writer.WriteBool(true);                             // in the place of the last one
        }, static (ref reader) => reader.ReadObjectPathAsString());
        return item != None;                                    // else the user would have to open the keyring first
    }

    /// <summary>Between programs of one user the text goes as it is.</summary>
    static Task<string> OpenSession(DBusConnection bus) => Call(bus, Root, ServiceCalls, "OpenSession", "sv", static (ref writer) =>
    {
        writer.WriteString("plain");
        writer.WriteVariantString("");
    }, static (ref reader) =>
    {
        reader.ReadVariantValue();
        return reader.ReadObjectPathAsString();
    });

    /// <summary>Once. The system shows its own window for it, and nobody here waits.</summary>
    async Task AskToOpen(ObjectPath[] items)
    {
        if (asking != null)
            return;
        asking = await Connect();
        var prompt = await Call(asking, Root, ServiceCalls, "Unlock", "ao", (ref writer) => writer.WriteArray(items), static (ref reader) =>
        {
            reader.ReadArrayOfObjectPath();
            return reader.ReadObjectPathAsString();
        });
        if (prompt != None)
            await Call(asking, prompt, "org.freedesktop.Secret.Prompt", "Prompt", "s", static (ref writer) => writer.WriteString(""), static (ref _) => true);
    }

    static void WriteAttributes(ref MessageWriter writer)
    {
        var start = writer.WriteDictionaryStart();
        foreach (var (key, value) in Attributes)
        {
            writer.WriteDictionaryEntryStart();
            writer.WriteString(key);
            writer.WriteString(value);
        }
        writer.WriteDictionaryEnd(start);
    }

    static Task<T> Call<T>(DBusConnection bus, string path, string calls, string method, string signature, Arguments write, Answer<T> read)
    {
        var writer = bus.GetMessageWriter();
        writer.WriteMethodCallHeader(Service, path, calls, method, signature);
        write(ref writer);
        var call = writer.CreateMessage();
        writer.Dispose();
        return bus.CallMethodAsync(call, (message, _) =>
        {
            var reader = message.GetBodyReader();
            return read(ref reader);
        });
    }

    async Task<DBusConnection> Connect()
    {
        var bus = new DBusConnection(address ?? DBusAddress.Session ?? throw new InvalidOperationException("there is no bus"));
        await bus.ConnectAsync();
        return bus;
    }

    Task<T> Ask<T>(Func<DBusConnection, Task<T>> work) => Task.Run(async () =>
    {
        using var bus = await Connect();
        return await work(bus);
    });

    /// <exception cref="TimeoutException">there is no answer yet, which says nothing of what is kept there</exception>
    T? Await<T>(Task<T> answer, TimeSpan wait)
    {
        try
        {
            return answer.WaitAsync(wait).GetAwaiter().GetResult();
        }
        catch (Exception error) when (error is not (ClosedException or TimeoutException))
        {
            isSilent = true;
            Log.Info($"No keyring answers: {error.GetType().Name}");
            return default;
        }
    }
}

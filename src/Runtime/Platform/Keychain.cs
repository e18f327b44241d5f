/*
 * Stores the program's secrets as one text in a single keychain entry, found by the program's name
 * and a fixed account name. Read and TryWrite both look the entry up through Find, which on
 * success hands over memory and a reference that the caller must release. Once Read has met a
 * refusal, isClosed makes further reads throw and writes fail without asking the system again.
 * Where the system libraries are missing, reading gives null and writing false.
 */
using System.Runtime.InteropServices;
using System.Text;

namespace Lirra.Runtime;

/// <summary>The keychain of macOS.</summary>
sealed unsafe partial class Keychain : Vault
{
    const string Security = "/System/Library/Frameworks/Security.framework/Security";
    const string CoreFoundation = "/System/Library/Frameworks/CoreFoundation.framework/CoreFoundation";

    // What the user answers when the system asks whether the program may read its secrets.
    const int Cancelled = -128, Refused = -25293, NobodyToAsk = -25308;

    static readonly byte[] account = "secrets"u8.ToArray();

    /// <summary>The user has said no: until the next start that is an answer.</summary>
    bool isClosed;

    /// <summary>
    /// Lengths are passed in bytes, so the name is encoded first: "é" counts as 2.
    /// </summary>
    static byte[] Program => Encoding.UTF8.GetBytes(Name);

    public override string? Read()
    {
        if (isClosed)
            throw new ClosedException();
        try
        {
            var status = Find(out var length, out var data, out var item);
            if (status is Cancelled or Refused or NobodyToAsk)
            {
                // Remembered before throwing, so the next call doesn't bring the question up
                // again. The filter below lets ClosedException through to the caller.
                isClosed = true;
                throw new ClosedException();
            }
            // Any other failure, such as a missing entry, reads as no secrets.
            if (status != 0)
                return null;
            // Copied into a string first, because the next line frees the memory it lies in.
            var text = Encoding.UTF8.GetString((byte*)data, (int)length);
            _ = SecKeychainItemFreeContent(0, data);
            CFRelease(item);
            return text;
        }
        catch (Exception error) when (error is DllNotFoundException or EntryPointNotFoundException)
        {
            return null;
        }
    }

    public override bool TryWrite(string text)
    {
        var bytes = Encoding.UTF8.GetBytes(text);
        try
        {
            if (isClosed)
                return false;
            // Any status but 0 leads to an attempt to add the entry, whose own status then decides
            // the result.
            if (Find(out _, out var data, out var item) != 0)
                return SecKeychainAddGenericPassword(0, (uint)Program.Length, Program, (uint)account.Length, account, (uint)bytes.Length, bytes, 0) == 0;
            // Only the entry itself is needed here, but Find has fetched the old text too, and
            // that has to be freed.
            _ = SecKeychainItemFreeContent(0, data);
            var status = SecKeychainItemModifyAttributesAndData(item, 0, (uint)bytes.Length, bytes);
            CFRelease(item);
            return status == 0;
        }
        catch (Exception error) when (error is DllNotFoundException or EntryPointNotFoundException)
        {
            return false;
        }
    }

    /// <summary>
    /// The out values may be used only when this returns 0; then the data needs
    /// SecKeychainItemFreeContent and the item CFRelease.
    /// </summary>
    static int Find(out uint length, out nint data, out nint item)
        => SecKeychainFindGenericPassword(0, (uint)Program.Length, Program, (uint)account.Length, account, out length, out data, out item);

    [LibraryImport(Security)]
    private static partial int SecKeychainFindGenericPassword(nint keychain, uint serviceLength, byte[] service, uint accountLength, byte[] account,
        out uint length, out nint data, out nint item);

    [LibraryImport(Security)]
    private static partial int SecKeychainAddGenericPassword(nint keychain, uint serviceLength, byte[] service, uint accountLength, byte[] account,
        uint length, byte[] data, nint item);

    [LibraryImport(Security)]
    private static partial int SecKeychainItemModifyAttributesAndData(nint item, nint attributes, uint length, byte[] data);

    [LibraryImport(Security)]
    private static partial int SecKeychainItemFreeContent(nint attributes, nint data);

    [LibraryImport(CoreFoundation)]
    private static partial void CFRelease(nint item);
}

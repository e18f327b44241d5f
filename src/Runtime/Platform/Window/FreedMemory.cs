using System.Runtime.InteropServices;

namespace Lirra.Runtime;

/// <summary>What the C library on Linux keeps of freed memory for later. Left alone it grows for hours.</summary>
static unsafe class FreedMemory
{
    // What "mallopt" sets.
    const int LargeBlocks = -3, KeptAtEnd = -1, MostHeaps = -8, Megabyte = 1 << 20;

    static readonly nint library = OperatingSystem.IsLinux() && NativeLibrary.TryLoad("libc.so.6", out var found) ? found : 0;

    /// <summary>Best before there are many threads: each gets a heap of its own and keeps it.</summary>
    public static void Limit()
    {
        if (library == 0 || !NativeLibrary.TryGetExport(library, "mallopt", out var function))
            return;
        var set = (delegate* unmanaged<int, int, int>)function;
        set(MostHeaps, 1);
        // Pictures go back to the system at once. But what a driver without a graphics card takes and frees in each frame stays with the
        // program: to get it anew takes half of the main thread's time.
        set(LargeBlocks, Megabyte / 4);
        set(KeptAtEnd, 16 * Megabyte);
    }

    /// <summary>Gives the system all of it. That takes some milliseconds, in which other threads that need memory may wait.</summary>
    public static void GiveBack()
    {
        if (library != 0 && NativeLibrary.TryGetExport(library, "malloc_trim", out var trim))
            ((delegate* unmanaged<nint, int>)trim)(0);
    }
}

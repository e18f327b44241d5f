/*
 * Checks that unpacking and opening a bundle of foreign origin refuses bad content and leaves the
 * game's own assets intact. Write builds a bundle file with one extra entry of the test's
 * choosing, Bundle.Unpack checks and extracts it, and Open then makes its contents available.
 * Faults thus show at two points: forbidden names, pictures and sizes when unpacking, templates
 * when opening. All tests share the scratch folder and the file name in it.
 */
using System.IO.Compression;

namespace Lirra.Tests.Runtime;

public class BundleTests : WorldTest
{
    static string Scratch => Directory.CreateDirectory(Folders.Cache).FullName;

    /// <summary>A bundle as a stranger would write it.</summary>
    static string Write(string name, byte[] content)
    {
        var folder = Directory.CreateTempSubdirectory("lirra-bundle").FullName;
        Directory.CreateDirectory(Path.Combine(folder, "scenes"));
        File.WriteAllText(Path.Combine(folder, "scenes", "A.xml"), "<Scene/>");
        var packed = new MemoryStream();
        // Packing a real folder first gives a valid header and archive, so that the added entry is
        // what a test is about.
        Bundle.Pack(folder, packed);
        Directory.Delete(folder, recursive: true);
        var zip = new MemoryStream();
        // The first 38 bytes are the header and the rest is a zip. It is written into an empty
        // stream because a MemoryStream made around an array could not grow by the new entry.
        zip.Write(packed.ToArray().AsSpan(38));
        // The entry closes before the archive, and closing the archive writes its directory. The
        // stream stays open, as its length and bytes are needed afterwards.
        using (var archive = new ZipArchive(zip, ZipArchiveMode.Update, leaveOpen: true))
        using (var entry = archive.CreateEntry(name).Open())
            entry.Write(content);
        var file = Path.Combine(Scratch, "strange.assetbundle");
        var header = packed.ToArray()[..38];
        // The last 8 bytes of the header, 30 to 37, hold the length of the whole file with the
        // highest byte first. It has grown with the entry and must be set anew, or the bundle
        // would contradict itself before its content matters.
        System.Buffers.Binary.BinaryPrimitives.WriteInt64BigEndian(header.AsSpan(30), 38 + zip.Length);
        File.WriteAllBytes(file, [.. header, .. zip.ToArray()]);
        return file;
    }

    /// <summary>
    /// A null as the last value means that the bundle must unpack; otherwise it is a piece of the
    /// expected message, so that a refusal for another reason does not pass. The first three cases
    /// show that references within the same picture are allowed.
    /// </summary>
    [Theory]
    [InlineData("sprites/a.svg", "<svg><use href='#part'/><rect fill='url(#paint)'/></svg>", null)]
    [InlineData("sprites/a.svg", "<svg><pattern id='a'/><mask id='b'/><g mask='url(#b)'><rect fill='url(#a)'/></g></svg>", null)]
    [InlineData("sprites/a.svg", "<svg><style>#b, .c { fill: url(#a); color: #fff }</style><radialGradient id='a'/><g id='b' class='c'/></svg>", null)]
    [InlineData("../scenes/Init.xml", "", "no room")]
    [InlineData("scenes/../../../Init.xml", "", "no room")]
    [InlineData("/scenes/Init.xml", "", "no room")]
    [InlineData("scenes/C:\\Init.xml", "", "no room")]
    [InlineData("scenes/Code.dll", "", "no room")]
    [InlineData("secrets/a.xml", "", "no room")]
    [InlineData("sprites/a.svg", "<svg><image href='file:///etc/passwd'/></svg>", "points at")]
    [InlineData("sprites/a.svg", "<svg><rect fill='url(http://else.where/x)'/></svg>", "points at")]
    [InlineData("sprites/a.svg", "<svg><style>@import 'x'</style></svg>", "more than a picture")]
    [InlineData("sprites/a.svg", "<?xml-stylesheet href='/etc/passwd'?><svg/>", "more than a picture")]
    [InlineData("sprites/a.svg", "<svg><pattern id='a'/><g fill='url(#a)'><rect/><rect/></g></svg>", "only from the shape")]
    [InlineData("sprites/a.svg", "<svg><style>.b { mask: url(#a) }</style><mask id='a'><rect class='b'/></mask></svg>", "only from the shape")]
    [InlineData("sprites/a.svg", "<svg><style>.b { mask: url(#\\61) }</style></svg>", "backslash")]
    [InlineData("sprites/a.svg", "<svg><g id='a'><use href='#a'/></g></svg>", "too much to draw")]
    [InlineData("sprites/a.svg", "<!DOCTYPE a [<!ENTITY b 'c'>]><svg/>", "damaged")]
    public void AStrangersBundleGetsNoFurtherThanItsFolder(string name, string content, string? refused)
    {
        var file = Write(name, System.Text.Encoding.UTF8.GetBytes(content));
        var folder = Path.Combine(Scratch, "unpacked");
        if (refused == null)
            Bundle.Unpack(file, "Strange", folder);
        else
            Assert.Contains(refused, Assert.Throws<InvalidDataException>(() => Bundle.Unpack(file, "Strange", folder)).Message);
        // GetFiles lists what lies directly in the scratch folder, so the unpacked subfolder does
        // not count, but a file dropped beside the bundle would.
        Assert.Equal(["strange.assetbundle"], Directory.GetFiles(Scratch).Select(Path.GetFileName));
    }

    /// <summary>
    /// Nine megabytes of zeros shrink to a few kilobytes in the zip, so the size of the bundle
    /// itself gives no warning.
    /// </summary>
    [Fact]
    public void AFileThatSwellsWhenItIsUnpackedIsRefused()
        => Assert.Contains("too large", Assert.Throws<InvalidDataException>(()
            => Bundle.Unpack(Write("scenes/B.xml", new byte[9 << 20]), "Strange", Path.Combine(Scratch, "unpacked"))).Message);

    [Fact]
    public void ABundleCanNeitherReplaceNorBreakWhatTheBuildHas()
    {
        var file = Write("templates/twice.xml", "<Templates><Object name='Twice'/><Object name='Twice'/></Templates>"u8.ToArray());
        var bundle = Bundle.Unpack(file, "Strange", Path.Combine(Scratch, "unpacked"));
        // Unpacking succeeds, since each name is checked against its like when the bundle opens.
        // Not even the first Twice may stay behind after that failure.
        Assert.Throws<AssetException>(bundle.Open);
        Assert.False(Assets.HasTemplate("Twice"));
        Assert.NotEmpty(Assets.TemplateNames);
    }

    [Fact]
    public void ADamagedTextIsNamedInTheLogAndTheRestWorks()
    {
        var file = Write("templates/broken.xml", "<Templates><Object name='Lost'"u8.ToArray());
        using var bundle = Bundle.Unpack(file, "Strange", Path.Combine(Scratch, "unpacked"));
        // Unlike a name given twice, a text that cannot be read does not make Open throw. It is
        // logged with bundle, path and line, and ExpectedErrors collects that line for the test.
        using var errors = new ExpectedErrors();
        bundle.Open();
        Assert.Contains("Strange/templates/broken.xml(1)", Assert.Single(errors.Lines));
        Assert.True(Assets.HasTemplate("Loading"));
    }
}

/*
 * Times copying a small tree of objects from a blueprint that is read once. Read writes the
 * template as markup and parses it, so parsing is no part of the results. Both benchmarks copy
 * under the shared parent and clear up after themselves, so that the tree doesn't grow from call
 * to call.
 */
using System.Text;
using BenchmarkDotNet.Attributes;

namespace Lirra.Bench;

/// <summary>A copy of a template of 10 objects with 3 components each, as boards make them by the hundred.</summary>
[MemoryDiagnoser]
public class TemplateCopies
{
    public sealed class Part : Component
    {
        public int count;
        public float speed;
        public GameObject? target;

        protected override void OnCreate() => count++;
        protected override void Step() => count++;
    }

    Blueprint blueprint = null!;
    GameObject parent = null!;

    [GlobalSetup]
    public void Read()
    {
        // Comes before the markup is read, since that names TemplateCopies.Part, a class of this
        // assembly.
        ComponentClasses.Include(typeof(TemplateCopies).Assembly);
        var text = new StringBuilder("<Object name='Piece'>");
        // At 0 the components go straight onto Piece, the root; 1 to 9 each open a child. That
        // makes 10 objects, not 11.
        for (var i = 0; i < 10; i++)
            text.Append($"""
                {(i == 0 ? "" : $"<Object name='Child{i}' position='0.1,{i}'>")}
                  <SpriteView sprite='board/chip-red' sortingLayer='Chips' order='{i}' color='#ff8040'/>
                  <BoxCollider size='1,1'/>
                  <TemplateCopies.Part count='3' speed='1.5' target='.'/>
                {(i == 0 ? "" : "</Object>")}
                """);
        text.Append("</Object>");
        blueprint = new(Markup.Read(new MemoryStream(Encoding.UTF8.GetBytes(text.ToString())), "bench.xml"));
        parent = new("Board");
    }

    [Benchmark]
    public void CopyAndDestroy() => blueprint.Copy(parent).DestroyNow();

    [Benchmark]
    public object Copy10()
    {
        for (var i = 0; i < 10; i++)
            blueprint.Copy(parent);
        // The ten copies go with their parent, so the next call needs a new one. Both are part of
        // the measured time.
        parent.DestroyNow();
        return parent = new("Board");
    }
}

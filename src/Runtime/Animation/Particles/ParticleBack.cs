namespace Lirra.Runtime;

/// <summary>Draws a particle view's light that belongs behind the pieces. Views add it to their object by themselves.</summary>
sealed class ParticleBack : Renderer
{
    ParticleView? view;

    protected override void OnEnable()
    {
        view = Get<ParticleView>();
        if (view != null)
            (SortingLayer, Order, MaskInteraction) = (view.BackLayer, view.BackOrder, view.MaskInteraction);
    }

    public override Bounds LocalBounds => view?.LocalBounds ?? default;

    protected internal override void Draw(Painter painter) => view?.Draw(painter, behind: true);
}

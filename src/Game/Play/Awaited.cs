namespace Lirra.Game;

// Types that others are about to land, so that what names them compiles already. Whoever lands one deletes its line here.
public abstract class SUBoosterBase : Component;
public class CrossBomb : Component;

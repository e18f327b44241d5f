namespace Lirra.Game;

// Types that others are about to land, so that what names them compiles already. Whoever lands one deletes its line here.
public abstract class SUBoosterBase : Component;
public class CrossBomb : Component;
public class Chip : Component;
public class Slot : Component;
public class Field;
public class LevelReward;
public class LevelProfile;
public enum FieldTarget { None }
public enum Limitation { Moves, Time }
public enum ObjectTypeOnField { None }

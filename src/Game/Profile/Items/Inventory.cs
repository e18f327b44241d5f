namespace Lirra.Game;

/// <summary>The core items. A value's name is the item's id, in saved profiles too.</summary>
public enum Inventory
{
    gold = 0,
    life = 1,
    cheshire = 2,
    bomb = 3,
    colorbomb = 4,
    doublebird = 5,
    ladybird = 6,
    unlimited_bomb = 7,
    unlimited_colorbomb = 8,
    unlimited_doublebird = 9,
    unlimited_lifes = 10,
}

namespace Lirra.Game;

/// <summary>A board without a possible move is mixed anew: plain pieces change places, everything else stays.</summary>
sealed class Reshuffling(SessionAssistant session)
{
    const int MostPasses = 101;

    /// <summary>The board shrinks to this share of its size while its pieces fly.</summary>
    const float Small = .6f;

    /// <summary>Looks after the board for as long as the level lasts.</summary>
    public IEnumerator WatchRoutine()
    {
        var shuffleOrder = 1;
        var isMixed = false;
        while (true)
        {
            yield return Utils.WaitUnscaledFor(() => session.CanIWait() && session.interaction && Targets.main.GetFlyingCount() == 0, ProjectParameters.main.reshuffleDelay);
            if (shuffleOrder >= session.eventCount || session.targetRoutineIsOver || Chip.busyList.Count > 0 || session.needNextField || !session.interaction
                || UIAssistant.main.IsPanelVisible(PageType.FadeOutFrame))      // the notice would lie across a window
                continue;
            shuffleOrder = session.eventCount;
            if (session.IsThereAnyMoves())
                isMixed = false;
            else if (!isMixed)
            {
                yield return Show(force: false);
                isMixed = true;
            }
            else
                OpenUp();
        }
    }

    /// <summary>
    /// For a board that mixing doesn't help: a special piece can always be set off. Where foam or fog lies over all pieces that it could
    /// take the place of, they first lose a slot, the nearest to where new pieces come from.
    /// </summary>
    void OpenUp()
    {
        if (FieldAssistant.main.currentField?.AddPowerup("SimpleBomb") == null)
        {
            var sources = Slot.all.Values.Where(static slot => slot.generator != null).ToList();
            Slot.all.Values.Where(static slot => slot.visible && slot.holder.IsBlocked(withDestroying: false) && slot.CanCrushObject())
                .MinBy(slot => sources.Select(source => source.coord.Magnitude(slot.coord)).DefaultIfEmpty(0).Min())?.Crush(Solution.NextId(), "", "");
        }
        session.EventCounter();
    }

    /// <param name="force">also when there is a move: the player wants it, so no notice says why</param>
    public IEnumerator Show(bool force)
    {
        if (!session.isPlaying || !force && session.IsThereAnyMoves())
            yield break;
        session.Hold(SessionAssistant.Holder.Shuffle);
        if (!force)
        {
            // Who waits for the player to point goes by himself now. Under the notice his page would stay, and come back without him.
            while (IBoosterLogic.current != null)
                yield return null;
            UIAssistant.main.ShowPage(PageType.TapeReshuffle);
        }
        yield return Wait.Seconds(force ? .8f : 1.5f);

        var board = FieldAssistant.main.currentField!.board;
        yield return Resize(board, 1, Small);
        var chips = Mix();
        AudioAssistant.main.Shot("Shuffle");
        foreach (var chip in chips)
            Fly(chip);
        yield return Wait.Seconds(.8f);
        yield return Resize(board, Small, 1);

        foreach (var chip in chips)
            if (chip is { IsGone: false, destroying: false })
                chip.SetChildrenSortingLayer("Chips");
        if (board.Exists())
            board.LocalScale = Vector3.One;
        if (SessionAssistant.LevelRecord is { } record)
            record.reshuffles++;
        session.Release(SessionAssistant.Holder.Shuffle);
    }

    static IEnumerator Resize(GameObject board, float from, float to)
    {
        for (var t = 0f; t < 1;)
        {
            t += 3 * Clock.Delta;
            if (board.Exists())
                board.LocalScale = new(from + (to - from) * Math.Clamp(EasingFunctions.easeInOutQuad(t), 0, 1));
            yield return null;
        }
    }

    /// <summary>To its slot on a curve to one side, nearer to the eye on its way.</summary>
    static void Fly(Chip chip)
    {
        var start = chip.Object.LocalPosition;
        var aside = (Dice.Range(0, 2) == 0 ? new Vector3(-start.Y, start.X, 0) : new Vector3(start.Y, -start.X, 0)) / 2;
        chip.SetChildrenSortingLayer("Foreground");
        Tween.Path(chip.Object, [aside with { Z = -2 }, Vector3.Zero], 1, local: true)
            .OnStep(() => chip.Object.LocalScale = chip.RestScale * (1 - .2f * chip.Object.LocalPosition.Z));
    }

    /// <summary>Rearranges the plain pieces at once, so that nothing matches yet and something can be moved.</summary>
    /// <returns>those that no longer stand in the middle of their slots</returns>
    public List<Chip> Mix()
    {
        var slots = new List<Slot>();
        foreach (var slot in Slot.all.Values)
            if (slot.visible && slot.chip is { chipType: "SimpleChip" } chip && !chip.HasWear(ChipWearType.WaterDrop) && !slot.holder.IsBlocked(withDestroying: false))
                slots.Add(slot);
        var mixing = new Mixing(slots);
        Toss(mixing);
        if (slots.Count < 2)
            return [];
        for (var pass = 0; ; pass++)
        {
            var found = MatchAnalizator.FindSolutions(rated: false);
            if (pass == MostPasses || found.Count == 0 && session.IsThereAnyMoves())
                break;
            if (!BreakUp(found, mixing))
                Toss(mixing);
        }
        return mixing.Settle(session);
    }

    /// <summary>Gives each of the slots the piece of another.</summary>
    public void Toss(List<Slot> slots)
    {
        var mixing = new Mixing(slots);
        Toss(mixing);
        mixing.Settle(session);
    }

    void Toss(Mixing mixing)
    {
        session.EventCounter();
        for (var i = 1; i < mixing.Count; i++)
            mixing.Exchange(i, Dice.Range(0, i - 1));
    }

    /// <summary>Takes one piece out of each match for one of another colour.</summary>
    static bool BreakUp(List<Solution> matches, Mixing mixing)
    {
        var exchanged = false;
        foreach (var match in matches)
        {
            var other = Dice.Range(0, mixing.Count - 1);
            if (mixing.ColorAt(other) == match.chipColorId)
                continue;
            var own = match.chips[Dice.Range(0, match.chips.Count - 1)];
            exchanged |= mixing.Exchange(other, own);
        }
        return exchanged;
    }

    /// <summary>
    /// Pieces that change places many times within a frame. Only at the end do they really move: taking each step through the
    /// tree of objects would cost more than the frame has.
    /// </summary>
    sealed class Mixing
    {
        readonly List<Slot> slots;
        readonly Chip[] before;
        readonly Dictionary<Slot, int> places = [];

        public Mixing(List<Slot> slots)
        {
            this.slots = slots;
            before = new Chip[slots.Count];
            for (var i = 0; i < slots.Count; i++)
            {
                before[i] = slots[i].chip!;
                places[slots[i]] = i;
            }
        }

        public int Count => slots.Count;

        public int ColorAt(int place) => slots[place].chip!.id;

        public void Exchange(int a, int b)
        {
            if (a == b)
                return;
            var (pieceA, pieceB) = (slots[a].chip, slots[b].chip);
            slots[a].Lend(pieceB);
            slots[b].Lend(pieceA);
        }

        /// <returns>false for a piece that doesn't take part</returns>
        public bool Exchange(int place, Chip chip)
        {
            if (chip.slot is not { } slot || !places.TryGetValue(slot, out var own))
                return false;
            Exchange(place, own);
            return true;
        }

        public List<Chip> Settle(SessionAssistant session)
        {
            var after = slots.ConvertAll(static slot => slot.chip!);
            for (var i = 0; i < slots.Count; i++)
                slots[i].Lend(before[i]);
            var moved = new List<Chip>();
            for (var i = 0; i < slots.Count; i++)
                if (after[i] != slots[i].chip)
                    session.Swap(slots[i].chip, after[i]);
            foreach (var slot in slots)
                if (slot.chip!.Object.LocalPosition != Vector3.Zero)
                    moved.Add(slot.chip);
            return moved;
        }
    }
}

import { useMemo, useState } from 'react';
import { useSharedValue, withSequence, withTiming } from 'react-native-reanimated';
import { EASE_OUT, haptics, playSound, usePersistentState } from '@/kit';
import { type AffirmationsState, back, NEW_DECK, onFrom, positionOf, shownCards, USABLE, withFavourite } from './deck';
import type { Entering } from './useCardMotion';

/** The record, the cards that it shows, and what moves them. */
export function useDeck() {
  const [deck, save] = usePersistentState('affirmations', NEW_DECK, USABLE);
  const { favs, mine, filter, seed, idx } = deck;
  const cards = useMemo(() => shownCards({ favs, mine, filter, seed }), [favs, mine, filter, seed]);
  const position = positionOf(idx, cards.length);
  const [entering, setEntering] = useState<Entering>('back');
  const heart = useSharedValue(0);

  const change = (next: (deck: AffirmationsState) => AffirmationsState) => {
    setEntering('back');
    save(next);
  };

  return {
    ...deck,
    cards,
    position,
    entering,
    /** The big heart that shows for a moment. */
    heart,
    change,
    /** The top card has left. */
    cardDone() {
      playSound('card-flip', { volume: 0.4, rate: 0.95 + 0.03 * (position % 5) });
      haptics.light();
      change(onFrom(idx));
    },
    previous() {
      playSound('swoosh', { volume: 0.3 });
      change(back);
      setEntering('prev');
    },
    /** A double tap gives a heart and never takes one away. */
    toggleCardFavourite(id: string | undefined, fromDoubleTap = false) {
      if (id === undefined) return;
      const loved = favs.includes(id);
      const pop = (fadeMs: number) =>
        withSequence(withTiming(1, { duration: 180, easing: EASE_OUT }), withTiming(0, { duration: fadeMs, easing: EASE_OUT }));
      if (loved && fromDoubleTap) {
        heart.value = pop(500);
        return;
      }
      save(withFavourite(id, !loved));
      if (loved) {
        playSound('select', { volume: 0.3 });
        haptics.selection();
        return;
      }
      heart.value = 0;
      heart.value = pop(600);
      playSound('pop', { volume: 0.45, rate: 1.15 });
      playSound('sparkle', { volume: 0.3 });
      haptics.success();
    },
  };
}

export type Deck = ReturnType<typeof useDeck>;

/*
 * Lays two tabs over one saved record. Learn and Quiz get the same record and the same setter, so
 * what one books reaches the other with the next render. Both stay mounted and only their style
 * follows the tab; the quiz can send the reader back to the cards through onReview.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Segmented, Shell, space, useAppTheme, usePersistentState, useSounds } from '@/kit';
import { ASH, TABLE, Tabletop, WALNUT } from '../Tabletop';
import { Learn } from './Learn';
import { Quiz } from './Quiz';
import { NEW_RECORD, USABLE } from './record';

/**
 * Kept outside the component, so that each render hands over the same array.
 */
const SOUNDS = ['card-flip', 'card-place', 'swoosh', 'success', 'error-soft', 'sparkle', 'shuffle', 'win'];
/**
 * As constants the values keep their literal types; as plain strings they would no longer fit the
 * union that the tab state takes.
 */
const TABS = [
  { value: 'learn', label: 'Learn the traps' },
  { value: 'quiz', label: 'Quiz' },
] as const;

/** Twelve thinking traps to learn on cards, and a quiz that knows which of them are hard. */
export default function ReframeCards() {
  const { mode } = useAppTheme();
  useSounds(SOUNDS);
  const [save, setSave] = usePersistentState('reframe-cards', NEW_RECORD, USABLE);
  // Held apart from the saved record, so a fresh mount opens on the cards.
  const [tab, setTab] = useState<'learn' | 'quiz'>('learn');
  return (
    <Shell background={TABLE[mode]} help={HELP}>
      <Tabletop light={ASH} dark={WALNUT} />
      <Segmented options={TABS} value={tab} onChange={setTab} style={styles.tabs} />
      {/* Both stay: the deck lies as it was left, and a round waits with its answer. */}
      <View style={tab === 'learn' ? styles.shown : styles.hidden}>
        <Learn save={save} setSave={setSave} />
      </View>
      <View style={tab === 'quiz' ? styles.shown : styles.hidden}>
        <Quiz save={save} setSave={setSave} onReview={() => setTab('learn')} />
      </View>
    </Shell>
  );
}

/**
 * The 12, 10 and 60 are written by hand: they have to follow DISTORTIONS, QUESTIONS and EXAMPLES.
 */
const HELP = [
  'Thinking traps are habits of the mind: shortcuts that make a hard moment look worse than it is. Everybody has them. Once you can name one, it loses some of its pull.',
  'On “Learn the traps”, swipe through the 12 cards. Tap a card to flip it: you’ll find what the trap is, an example, questions to ask yourself and a tip for reframing. Mark a card as learned when you know it.',
  'The quiz brings 10 thoughts a round, out of 60 from everyday life. Pick the trap behind each one and read a more balanced thought. Many thoughts mix several traps, so a near miss is part of learning.',
];

const styles = StyleSheet.create({
  tabs: { marginHorizontal: space.xl, marginTop: space.xs },
  shown: { flex: 1 },
  hidden: { display: 'none' },
});

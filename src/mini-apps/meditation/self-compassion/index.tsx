/*
 * Runs the self-compassion break: it hands the script, the art and the callbacks to GuidedApp and
 * keeps the words that the user chooses. A persistent record holds the phrases and the count of
 * saves, while the situation is a separate draft. `question` turns the kind of a step into its
 * input, edits go into the record, and `format` puts the phrases from there into the lines. The
 * result can save situation and phrases to the journal, after which `saved` changes the intro
 * until the next beginning.
 */
import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Icon, radius, space, T, useJournal, usePersistentState, useTheme } from '@/kit';
import { useDraft } from '@/kit/memory/draft';
import { useStored } from '@/kit/memory/jsonStorage';
import { Field } from '../guided/controls';
import { GuidedApp, type ResultWords } from '../guided/GuidedApp';
import type { GuidedStep } from '../guided/plan';
import type { GuidedSummary } from '../guided/useGuided';
import { WORLDS } from '../landscapes/worlds';
import { CompassionArt } from './CompassionArt';
import { PhrasePicker } from './PhrasePicker';
import { choose, journalText, NEW_RECORD, phraseOf, USABLE, withPhrases, write } from './phrases';
import { type Move, SELF_COMPASSION } from './script';

const ABOUT =
  'A short practice for hard moments: notice that it hurts, remember that you are not alone, and offer yourself the kindness you would give a friend.';

/** After a save: shorter, so that the note of it has room on every phone. */
const ABOUT_LATER = 'Come back whenever a moment is hard.';

const HELP = `Use it when you got something wrong, when everything is too much, or when you feel that you are not good enough.

Three steps:
1. Mindfulness: you notice the pain, without drowning in it.
2. Common humanity: you remember that others feel this too.
3. Self-kindness: you speak to yourself as to a friend.

At each step you pick the words that fit, or write your own, and the guidance repeats them. At the end you can save them to your Journal.`;

const LONGEST_SITUATION = 280;

/** Which words a step asks for. */
const ASKS: Readonly<Record<string, Move>> = { 'ask-p1': 'p1', 'ask-p2': 'p2', 'ask-p3': 'p3' };

export default function SelfCompassion() {
  const [record, save] = usePersistentState('self-compassion', NEW_RECORD, USABLE);
  const [situation, setSituation] = useDraft('self-compassion', '');
  const [saved, setSaved] = useState(false);
  /** The sentence outlives a sudden end in the middle, but not a practice that was ended without saving it. */
  const over = useRef(false);
  // The cleanup reads the ref at the moment it runs, on leaving the screen, so it sees whether the
  // latest practice was finished. A state value caught when the effect was set up would be stale
  // by then. `void` makes the cleanup return nothing.
  useEffect(() => () => void (over.current && setSituation('')), [setSituation]);
  const addEntry = useJournal((s) => s.addEntry);

  // A kind that is not in `ASKS` gives undefined, so such a step gets no input from here. The
  // edits are passed as functions of `now`: they build on the record they are given, not on the
  // one that this render caught.
  const question = ({ kind = '' }: GuidedStep) => {
    if (kind === 'ask-situation') return <Situation value={situation} onChange={setSituation} />;
    const move = ASKS[kind];
    return (
      move && (
        <PhrasePicker
          move={move}
          value={record.phrases[move]}
          own={record.own[move] ?? ''}
          onPick={(phrase) => save((now) => choose(now, move, phrase))}
          onOwn={(words) => save((now) => write(now, move, words))}
        />
      )
    );
  };

  // Only the situation can be skipped. A move has words even if nothing was picked, because
  // `phraseOf` falls back to the default phrase.
  const goOn = ({ kind }: GuidedStep) => {
    if (kind !== 'ask-situation') return 'Use these words';
    return situation.trim() ? 'Continue' : 'Skip';
  };

  const result = ({ completed }: GuidedSummary, close: () => void): ResultWords => ({
    title: completed ? 'Be gentle with yourself' : 'A kind pause',
    subtitle: `“${phraseOf(record, 'p3')}”`,
    primary: {
      label: 'Save to Journal',
      icon: 'notebook-plus-outline',
      onPress() {
        // The text is made from the situation and the record that this render caught, so emptying
        // the draft below does not touch the entry. The situation reaches the journal only through
        // this button; “Done” just closes.
        addEntry({ prompt: 'Self-Compassion Break', text: journalText(situation, record), source: 'self-compassion' });
        save((now) => ({ ...now, saves: now.saves + 1 }));
        setSituation('');
        setSaved(true);
        close();
      },
    },
    secondary: { label: 'Done', onPress: close },
  });

  return (
    <GuidedApp
      script={() => SELF_COMPASSION}
      lengths={[5, 10]}
      defaultLength={5}
      ambient="stream"
      accent="#FFC2A3"
      deep="#D7774E"
      world={WORLDS['self-compassion']}
      about={saved ? ABOUT_LATER : ABOUT}
      help={HELP}
      Art={CompassionArt}
      keyboard
      format={(text) => withPhrases(text, record)}
      interactive={question}
      continueLabel={goOn}
      introExtra={saved && <SavedNote />}
      onBegin={() => {
        // The note speaks of the break before, so a new one takes it away. `over` has to go back
        // to false as well: otherwise leaving in the middle of a second practice would empty its
        // sentence.
        setSaved(false);
        over.current = false;
      }}
      onFinish={() => {
        over.current = true;
      }}
      result={result}
    />
  );
}

const Situation = ({ value, onChange }: { value: string; onChange: (text: string) => void }) => (
  <Field
    label="What is hard right now"
    placeholder="e.g. I snapped at a friend and feel awful"
    value={value}
    onChangeText={onChange}
    maxLength={LONGEST_SITUATION}
    multiline
    style={styles.situation}
  />
);

/**
 * `stored` chooses between the two sentences. The live region lets a screen reader on Android
 * announce the change when one replaces the other.
 */
function SavedNote() {
  const { accent } = useTheme();
  const stored = useStored(true);
  return (
    <View accessibilityLiveRegion="polite" style={[styles.saved, { borderColor: accent }]}>
      <Icon name="notebook-check-outline" size={18} color={accent} />
      <T variant="caption" dim style={styles.note}>
        {stored ? 'Your last break was saved to your Journal.' : 'Not saved yet. Leave Ombri open: it goes on trying.'}
      </T>
    </View>
  );
}

const styles = StyleSheet.create({
  situation: { marginTop: space.sm },
  saved: {
    marginTop: space.md,
    padding: space.md,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.sm,
    borderRadius: radius.md,
    borderWidth: 1,
  },
  note: { flex: 1 },
});

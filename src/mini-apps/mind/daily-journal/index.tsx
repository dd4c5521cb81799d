/*
 * The journal's screen, where one stored page holds the draft, the prompt and the looks. Presses
 * and typing become functions from draft.ts that `change` applies to that page, and the question
 * shown is derived from it at each render. Saving copies the draft into the shared journal,
 * empties the page and opens a result sheet, which leads on to a new prompt or to the past
 * entries. Whether the field has focus decides how much of the rest is shown.
 */
import { type ReactNode, useMemo, useState } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';
import {
  Button,
  haptics,
  IconButton,
  layout,
  playSound,
  ResultSheet,
  Shell,
  space,
  T,
  useAppTheme,
  useJournal,
  usePersistentState,
  useSounds,
} from '@/kit';
import { useSaving } from '@/kit/memory/jsonStorage';
import { counted } from '@/kit/numbers/counted';
import { useToday } from '@/kit/time/days';
import { useTimers } from '@/kit/time/timers';
import { rnd } from '../chance';
import { Desk } from '../Desk';
import { TABLE } from '../Tabletop';
import { useBriefly } from '../useBriefly';
import { useOnePress } from '../useOnePress';
import { ask, DAYS_OWN, ID, milestone, NEW_PAGE, otherPrompt, shownPrompt, todaysPrompt, USABLE, write, writingStreak } from './draft';
import { keepsFocus } from './field';
import { Page } from './Page';
import { PastEntries } from './PastEntries';
import { PromptCard, ThemeTabs } from './PromptCard';
import { countWords, themeOf } from './prompts';
import { Settings } from './Settings';

/**
 * Must name each sound played below. It stands outside the component so that every render passes
 * the same array.
 */
const SOUNDS = ['card-flip', 'chime'];
const TOAST_MS = 2600;
/** Until the sheet of the saved page has gone. */
const NEXT_SHEET_MS = 300;

/**
 * Taken at the moment of saving, because the draft it counts is emptied in the same step.
 */
type Result = { words: number; entries: number };

/** A quiet page with a question for each day. */
export default function DailyJournal() {
  const { mode } = useAppTheme();
  useSounds(SOUNDS);
  const today = useToday();
  // Typing isn't held back until `ready`; `write` copes with a stored page that arrives late.
  // `ready` just keeps the placeholder empty, so that it doesn't invite to a page that may yet
  // change.
  const [page, change, ready] = usePersistentState(ID, NEW_PAGE, USABLE);
  const entries = useEntries();
  // biome-ignore lint/correctness/useExhaustiveDependencies: a new day ends a row
  const streak = useMemo(() => writingStreak(entries), [entries, today]);
  const addEntry = useJournal((s) => s.addEntry);
  const timers = useTimers();

  // Follows the field's focus. While it is set, the theme tabs are gone, the prompt card is small
  // and the footer has a button to hide the keyboard.
  const [writing, setWriting] = useState(false);
  const [result, setResult] = useState<Result>();
  const [reading, setReading] = useState(false);
  const [toast, say] = useBriefly<string>(TOAST_MS);

  // Differs from the question shown when an answer was carried past midnight: with 6 asked in the
  // evening and 74 now, the page keeps 6, and the card no longer calls it today's.
  const daysOwn = todaysPrompt();
  const prompt = shownPrompt(page, daysOwn);
  // Asks for the day's question at the press instead of using the one from the last render, which
  // may be from before midnight.
  const choose = (choice: Parameters<typeof ask>[0]) => change(ask(choice, todaysPrompt()));

  // The Today tab brings back the day's own question; any other tab draws at random from its
  // theme, leaving out the question on show.
  const selectTheme = (theme: string) => {
    choose({ theme, prompt: theme === 'today' ? DAYS_OWN : otherPrompt(theme, prompt?.index) });
    flipCard();
  };
  // Stays with the selected tab. Under Today it draws from all the themes, and the question is
  // then no longer the day's own, though the tab remains selected.
  const drawAnother = () => {
    choose({ prompt: otherPrompt(page.theme, prompt?.index) });
    flipCard();
  };
  const writeText = (text: string) => {
    // Compares the draft of this render with the new text, so going from 49 to 50 words gives the
    // nod. Nothing remembers past nods: deleting below 50 and writing on brings it again.
    const reached = milestone(page.draft, text);
    if (reached) {
      haptics.success();
      playSound('chime', { volume: 0.35 });
      say(`${reached} words — lovely flow`);
    }
    change(write(text, daysOwn));
  };
  // `text`, `prompt` and `entries` are those of the render before the save, so emptying the page
  // doesn't affect what is stored, and the new entry has to be added to the count by hand.
  // `source` is what `useEntries` looks for; without it the entry would be missing from this
  // screen. The button waits while the draft is blank, so no empty entry gets here.
  const savePage = () => {
    const text = page.draft.trim();
    addEntry({ prompt: prompt?.text, text, source: ID });
    change(write('', daysOwn));
    setResult({ words: countWords(text), entries: entries.length + 1 });
    Keyboard.dismiss();
  };
  const closeResult = () => setResult(undefined);
  // Draws from all prompts but the one just answered, and moves the tab back to Today, whichever
  // theme was selected.
  const askAnew = () => {
    closeResult();
    choose({ prompt: otherPrompt('today', prompt?.index), theme: 'today' });
  };
  const readEntries = () => {
    closeResult();
    timers.after(NEXT_SHEET_MS, () => setReading(true));
  };

  return (
    <Shell
      background={TABLE[mode]}
      keyboard
      actions={[{ icon: 'notebook-outline', label: 'Past entries', onPress: () => setReading(true) }]}
      help={HELP}
      settings={<Settings page={page} change={change} />}
      footer={
        <Footer draft={page.draft} streak={streak} writing={writing}>
          <SaveButton key={entries[0]?.id} waits={!page.draft.trim()} onSave={savePage} />
        </Footer>
      }
    >
      <Desk />
      <View style={styles.column}>
        {!writing && <ThemeTabs selected={prompt && page.theme} onSelect={selectTheme} />}
        <PromptCard
          prompt={prompt}
          ofToday={page.prompt === DAYS_OWN && prompt?.index === daysOwn}
          small={writing}
          onFreeWrite={() => choose({ prompt: null })}
          onPrompt={() => choose({ prompt: DAYS_OWN, theme: 'today' })}
          onAnother={drawAnother}
        />
        <Page
          page={page}
          placeholder={!ready ? '' : prompt ? 'Begin anywhere…' : 'The page is yours…'}
          color={themeOf(prompt?.theme)?.color}
          onWrite={writeText}
          onFocus={() => setWriting(true)}
          onBlur={() => setWriting(false)}
          toast={toast}
        />
      </View>
      <PastEntries visible={reading} onClose={() => setReading(false)} {...{ entries, streak, today }} />
      <ResultSheet
        saved
        visible={!!result}
        title="Entry saved"
        subtitle="Your words are tucked safely into your journal."
        stats={
          result && [
            { label: 'Words', value: result.words },
            { label: 'Entries', value: result.entries },
          ]
        }
        primary={{ label: 'New prompt', icon: 'shuffle-variant', onPress: askAnew }}
        secondary={{ label: 'Read past entries', onPress: readEntries }}
        onClose={closeResult}
      />
    </Shell>
  );
}

/** The pages that were saved here, newest first. */
function useEntries() {
  const all = useJournal((s) => s.entries);
  // `filter` makes a new array each time. The memo keeps the same one until the journal changes,
  // which the memo of `streak` depends on, and the journal's order is kept.
  return useMemo(() => all.filter(({ source }) => source === ID), [all]);
}

/**
 * Varies the speed a little, so that flips in a row don't sound alike: 0.5 from `rnd()` gives the
 * plain rate of 1.
 */
const flipCard = () => playSound('card-flip', { volume: 0.5, rate: 0.95 + 0.1 * rnd() });

type FooterProps = { draft: string; streak: number; writing: boolean; children: ReactNode };

/**
 * Any draft, even one of spaces, puts the state of its storage in the caption; the streak, or a
 * word of encouragement when there is none, shows on an empty page.
 */
function Footer({ draft, streak, writing, children }: FooterProps) {
  const saving = useSaving((s) => s.saving);
  const state = draft
    ? saving
      ? 'Draft saved'
      : 'Draft not saved yet'
    : streak > 0
      ? `${streak}-day writing streak`
      : 'A few lines is plenty';
  return (
    <View {...keepsFocus} style={styles.footer}>
      <View style={styles.grow}>
        <T variant="mono">{counted(countWords(draft), 'word')}</T>
        <T variant="caption" faint>
          {state}
        </T>
      </View>
      {writing && <IconButton icon="keyboard-close" label="Hide keyboard" onPress={Keyboard.dismiss} />}
      {children}
    </View>
  );
}

/** One button for each page: two taps in a hurry save it once. */
function SaveButton({ waits, onSave }: { waits: boolean; onSave: () => void }) {
  // The guard against a second press lives in this one button. The parent keys the button by the
  // newest entry's id, so a save mounts a fresh one that can be pressed for the next page.
  const press = useOnePress();
  return <Button icon="check" label="Save" waits={waits} onPress={press(onSave)} />;
}

/**
 * The number of prompts and the list of themes are written out here, so they have to be changed
 * along with prompts.ts.
 */
const HELP = [
  'A quiet page for a few honest minutes. Each day brings a new prompt, or choose a theme and shuffle until one speaks to you.',
  '• There are 120 prompts across gratitude, self-kindness, reflection, growth, relationships, calm, joy and dreams.',
  '• Prefer a blank page? Tap “Free write”.',
  '• Your draft is kept even if you close the app. Tap Save to add it to your journal.',
  '• Change the paper, handwriting style and text size in settings.',
];

/**
 * The column's side padding is undone by the tabs' negative margin in PromptCard.tsx. Both use
 * `layout.gutter` and must stay equal, or the tabs would stop short of the column's edges or run
 * past them.
 */
const styles = StyleSheet.create({
  grow: { flex: 1 },
  column: {
    flex: 1,
    width: '100%',
    maxWidth: 640,
    alignSelf: 'center',
    paddingHorizontal: layout.gutter,
    paddingTop: space.xs,
    paddingBottom: space.md,
    gap: space.md,
  },
  footer: { flexDirection: 'row', alignItems: 'center', gap: space.md },
});

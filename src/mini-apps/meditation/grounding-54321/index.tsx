/*
 * Runs the exercise from the first sense to the list at the end. The current run is worked out
 * from the stored draft; input changes it at once, and a timer moves it on when a phase other than
 * input has lasted its time. Both write through change, so the draft keeps up with the screen.
 * When the run is finished, the record is raised and the result sheet opens over the list. Saving
 * to the journal drops the draft, and restarting clears everything but the record.
 */
import { useCallback, useEffect, useRef, useState } from 'react';
import { formatTime, haptics, playNote, playSound, Shell, useArea, usePersistentState, useSounds } from '@/kit';
import { ResultSheet } from '@/kit/controls/ResultSheet';
import { useDraft } from '@/kit/memory/draft';
import { Accent } from '../guided/Accent';
import { useWorld, World } from '../landscapes/World';
import { WORLDS } from '../landscapes/worlds';
import { Finished } from './Finished';
import {
  changed,
  countOf,
  type GroundingDraft,
  goingOn,
  isFinished,
  isOpen,
  itemsNow,
  movedOn,
  NO_DRAFT,
  PAUSE_MS,
  type Run,
  skipped,
  withItem,
  withoutLast,
} from './run';
import { Sense } from './Sense';
import { HELP, TOTAL } from './senses';

type GroundingRecord = {
  v: 1;
  /** Finished runs, and all that was noticed in them. */
  sessions: number;
  items: number;
};

const NEW_RECORD: GroundingRecord = { v: 1, sessions: 0, items: 0 };

/** Each item sounds higher than the one before, and each sense begins a little higher than the last. */
const NOTE_STEPS = [4, 6, 7, 9, 11];
/**
 * Has to cover the notes that add asks for: the first sense runs from 4 to 11 with its five items,
 * and the single item of the last sense plays 4 + 4 = 8.
 */
const SOUNDS = [4, 5, 6, 7, 8, 9, 10, 11].map((note) => `kalimba-${note}`).concat('bell-soft', 'chime-high', 'swoosh');

/** From five things to see to one to taste: a way back into this moment. */
export default function Grounding() {
  const [record, save] = usePersistentState('grounding-54321', NEW_RECORD);
  const [draft, keep] = useDraft('grounding-54321', NO_DRAFT);
  // Taken once per mount, so goingOn judges the draft by the same moment in each render.
  const [openedAt] = useState(() => Date.now());
  /** What is in the journal is no draft any more. */
  const [inJournal, setInJournal] = useState<Run>();
  const { run, text } = inJournal ? { run: inJournal, text: '' } : goingOn(draft, openedAt);
  // Builds on the newest draft and not on the one rendered, so two calls in a row, as in add, do
  // not undo each other.
  const change = useCallback(
    (change: Partial<GroundingDraft>) => keep((draft) => changed(goingOn(draft, openedAt), change, Date.now())),
    [keep, openedAt],
  );
  /** Seconds of a run that has just ended. */
  const [took, setTook] = useState<number>();
  // Set by the first item or skip and not on opening, so time spent looking around is not counted.
  // If a resumed draft ends without either, the time is 0.
  const begunAt = useRef<number>(undefined);
  const area = useArea();
  const { dark, spec, background } = useWorld(WORLDS['grounding-54321']);
  useSounds(SOUNDS);

  // Each run outside the input phase gets one timer. The cleanup cancels it when the run changes
  // or the screen closes, so an old timer cannot overwrite a newer run.
  useEffect(() => {
    if (run.phase === 'input') return;
    const timer = setTimeout(() => {
      const next = movedOn(run);
      change({ run: next });
      if (!isFinished(next)) return;
      setTook(Math.round((performance.now() - (begunAt.current ?? performance.now())) / 1000));
      save((now) => ({ ...now, sessions: now.sessions + 1, items: now.items + countOf(next) }));
    }, PAUSE_MS[run.phase]);
    return () => clearTimeout(timer);
  }, [run, save, change]);

  // The shared end of add and skip. The bell sounds only if the step has taken the run out of its
  // input phase.
  const go = (next: Run) => {
    begunAt.current ??= performance.now();
    change({ run: next });
    if (next.phase === 'input') return;
    playSound('bell-soft', { volume: 0.6 });
    haptics.success();
  };

  const add = (typed: string) => {
    const item = typed.trim();
    if (!item || !isOpen(run)) return;
    const next = withItem(run, item);
    // The same object back means that the item was not taken; the typed words stay, so they can be
    // edited.
    if (next === run) {
      haptics.warning();
      return;
    }
    // Counts the items before this one, so the first plays step 0. The limit of 4 keeps the lookup
    // inside NOTE_STEPS.
    playNote('kalimba', NOTE_STEPS[Math.min(itemsNow(run).length, 4)] + run.index, { volume: 0.7 });
    haptics.light();
    if (typed === text) change({ text: '' }); // an idea leaves half-typed words alone
    go(next);
  };

  const undo = () => {
    // Does not pass through go, so taking back starts no clock and rings no bell.
    if (isOpen(run)) change({ run: withoutLast(run) });
  };

  const skip = () => {
    if (!isOpen(run)) return;
    playSound('swoosh', { volume: 0.4 });
    go(skipped(run));
  };

  const restart = () => {
    keep(NO_DRAFT);
    setInJournal(undefined);
    setTook(undefined);
    // The next run is timed from its own first item or skip.
    begunAt.current = undefined;
  };

  const finished = isFinished(run);
  return (
    <Shell
      background={background}
      subtitle={finished ? 'Grounded' : `${countOf(run)} of ${TOTAL}`}
      onRestart={restart}
      help={HELP}
      keyboard
    >
      <World spec={spec} {...area} />
      <Accent color={dark ? '#BBDDB0' : '#4E7A45'}>
        {finished ? (
          <Finished
            run={run}
            dark={dark}
            onSave={() => {
              // Both updates belong together: dropping the draft alone would replace this list
              // with an empty run.
              setInJournal(run);
              keep(NO_DRAFT);
            }}
            onAgain={restart}
          />
        ) : (
          <Sense run={run} text={text} onText={(text) => change({ text })} onAdd={add} onUndo={undo} onSkip={skip} dark={dark} />
        )}
        <ResultSheet
          visible={took !== undefined}
          title="Grounded"
          subtitle="You brought yourself back to the here and now."
          stats={[
            { label: 'Noticed', value: countOf(run) },
            { label: 'Time', value: formatTime((took ?? 0) * 1000) },
            { label: 'Sessions', value: record.sessions },
          ]}
          primary={{ label: 'See my list', icon: 'format-list-bulleted', onPress: () => setTook(undefined) }}
          secondary={{ label: 'Start again', onPress: restart }}
          onClose={() => setTook(undefined)}
        />
      </Accent>
    </Shell>
  );
}

/*
 * Joins the saved record to the current night and offers the actions that change it, with their
 * sounds and haptics. The rules for ticking and counting are pure functions in `record`; here they
 * run inside `save`, and their outcome decides the feedback and whether `justFinished` is set.
 */
import { useState } from 'react';
import { haptics, playNote, playSound } from '@/kit';
import { TICK_NOTES } from './data';
import { useNight } from './night';
import { checkedTonight, countDone, isFinished, settled, toggled, useRecord } from './record';

/** Tonight's routine, and what is heard while it is ticked. */
export function useRoutine(now: Date) {
  const [record, save, ready] = useRecord();
  const night = useNight(now);
  const done = countDone(record, night);
  const [justFinished, setJustFinished] = useState(false);

  return {
    record,
    night,
    ready,
    done,
    progress: record.steps.length > 0 ? done / record.steps.length : 0,
    justFinished,
    moveOn: () => setJustFinished(false),
    toggle(id: string) {
      // Both are taken from inside `save`, as the rendered record lags behind when two ticks come
      // before the next render: the second must find one step done, not none. This relies on
      // `save` running its function before it returns.
      let [before, after] = [record, record];
      save((now) => {
        before = now;
        after = toggled(now, id, night);
        return after;
      });
      if (!checkedTonight(after, night).includes(id)) {
        playSound('click-soft', { volume: 0.35 });
        haptics.selection();
        return;
      }
      playNote('kalimba', TICK_NOTES[Math.min(TICK_NOTES.length - 1, countDone(before, night))], { volume: 0.45 });
      haptics.light();
      setJustFinished(isFinished(after, night));
    },
    /** After the steps were changed. */
    settle() {
      // The total of nights grows only when this change finished a night not yet counted, so a
      // later call gives false.
      let counted = false;
      save((now) => {
        const after = settled(now, night);
        counted = after.nights > now.nights;
        return after;
      });
      setJustFinished(counted);
    },
    untickAll() {
      save((now) => ({ ...now, checked: [], night: night.tonight }));
      playSound('click-soft', { volume: 0.4 });
      haptics.selection();
    },
  };
}

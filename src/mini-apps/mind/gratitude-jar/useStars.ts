import { useCallback, useEffect, useRef, useState } from 'react';
import { useSharedValue } from 'react-native-reanimated';
import { useFrames } from '@/kit/canvas/scene';
import type { GratitudeEntry } from '@/kit/memory/journal';
import { colourOf } from './data';
import { asleep, CAP, drop, jostle, layOut, makeSim, STEP, step, stepsIn } from './sim';

/** The stars in the jar, one for each of the oldest notes. They wait with `notes` undefined. */
export function useStars(notes: readonly GratitudeEntry[] | undefined) {
  const [empty] = useState(makeSim);
  const sim = useSharedValue(empty);
  /** Seconds that have not been stepped yet. */
  const acc = useSharedValue(0);
  /** How many stars the jar has been given. */
  const tally = useRef(0);

  const move = useCallback(
    (dt: number) => {
      'worklet';
      const { steps, left } = stepsIn(acc.value + dt);
      acc.value = left;
      if (steps === 0 || asleep(sim.value)) return; // so that nothing is drawn anew
      sim.modify((now) => {
        'worklet';
        for (let i = 0; i < steps; i++) step(now, STEP);
        return now;
      });
    },
    [sim, acc],
  );
  useFrames(move, { longestStep: 0.1 });

  const dropIn = useCallback(
    (colours: readonly number[]) => {
      sim.modify((now) => {
        'worklet';
        for (const colour of colours) drop(now, colour);
        return now;
      });
    },
    [sim],
  );

  useEffect(() => {
    if (!notes) return;
    const count = Math.min(CAP, notes.length);
    if (count === tally.current) return;
    const colours = notes
      .slice(notes.length - count)
      .reverse()
      .map(({ text }) => colourOf(text));
    if (tally.current === 0 || count < tally.current) sim.value = layOut(colours);
    else dropIn(colours.slice(tally.current));
    tally.current = count;
  }, [notes, sim, dropIn]);

  return {
    sim,
    /** A star comes before its note is in the journal, so it is counted here, or it would fall in twice. */
    land(colour: number) {
      if (tally.current >= CAP) return;
      tally.current++;
      dropIn([colour]);
    },
    shake() {
      sim.modify((now) => {
        'worklet';
        jostle(now, 1);
        return now;
      });
    },
  };
}

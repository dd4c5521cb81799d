/*
 * Joins the leaf game to the shared stage and turns its events into sounds, words and kept
 * progress. RAKING hands the simulation and drawing functions to useToy, which takes onEvent and
 * returns the state and callbacks that the component renders with. Each event goes to the sounds
 * first, then may update the chestnuts, the visible line or the spoken text.
 */
import { useRef, useState } from 'react';
import { dayKey } from '@/kit/time/days';
import type { OpenGame } from '../../open';
import { Spot } from '../../shared/stage/Spot';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useToy } from '../../shared/stage/useToy';
import { Line } from '../../shared/words/Line';
import { Said } from '../../shared/words/Said';
import { drawKeptRaking, drawRaking, freeLeaves, paintLeaves } from './art';
import { kindOf } from './gardens';
import { LAWN } from './looks';
import { down, help, move, resting, step, up } from './sim';
import { LEAF_SOUNDS, useLeafSounds } from './sounds';
import { describe, firstLine, HELPS, LESSON, lineFor, saidOf } from './words';
import { FIRST, type LeafEvent, openGarden, type Place, placeLeaves } from './world';

const RAKING = {
  sounds: LEAF_SOUNDS,
  first: FIRST,
  place: placeLeaves,
  busy: ({ y, scale }: Place) => ({ top: y - (LAWN.height / 2) * scale, bottom: y + (LAWN.height / 2) * scale }),
  paint: paintLeaves,
  free: freeLeaves,
  make: openGarden,
  step,
  draw: drawRaking,
  drawKept: drawKeptRaking,
  hands: { down, move, up, resting },
};

/** So much is said once in a visit; what opens a garden, always. */
const ALWAYS: readonly LeafEvent['what'][] = ['landed', 'bare', 'buried'];

/** Leaves, a rake, and a dog who waits for the heap. When he has leapt into it, they come down as those of the next tree. */
export default function LeafRaking(game: OpenGame) {
  const told = useRef(new Set<string>());
  const onEvent = (event: LeafEvent) => {
    // answer, tell and keep are declared further down, so an event must not arrive before this
    // render has passed those lines.
    answer(event);
    const { what } = event;
    if (what === 'leaps') {
      tell.complete();
      setLine(undefined);
    }
    if (what === 'lies') {
      setSays(saidOf(event.share));
      setLine((before) => (before === LESSON ? undefined : before));
    }
    if (what === 'found' && event.thing === 'chestnut') {
      const { day, nuts } = newest.current;
      const today = dayKey();
      // The day's first chestnut freezes the earlier total as herd. With 4 nuts from before, it
      // stores nuts 5 and herd 4; the next one makes nuts 6 and leaves herd at 4, so the new ones
      // join on a later day.
      keep({ nuts: nuts + 1, ...(day !== today && { day: today, herd: nuts }) });
    }
    const words = lineFor(event, newest.current);
    // What is remembered is the wording, not the kind of event: the same event with other words is
    // still shown.
    if (!words || (told.current.has(words) && !ALWAYS.includes(what))) return;
    told.current.add(words);
    setLine(words);
    if (what === 'landed') setSays(words);
  };
  const { kept, newest, keep, place, act, tell, stage, surface } = useToy(game, RAKING, onEvent);
  const answer = useLeafSounds(game, tell);
  // Worked out once, when the component mounts; later changes to kept don't replace the line.
  const [line, setLine] = useState(() => firstLine(kept, kept.nuts > 0 && kept.day !== dayKey()));
  const [says, setSays] = useState('');
  return (
    <Stage {...stage}>
      <Surface {...surface} accessibilityLabel={describe(kept)}>
        <Spot
          label={HELPS[kindOf(kept.round)]}
          x={place.x}
          y={place.y}
          width={LAWN.width * place.scale}
          height={LAWN.height * place.scale}
          onActivate={() => act(help)}
        />
      </Surface>
      <Line>{line}</Line>
      <Said>{says}</Said>
    </Stage>
  );
}

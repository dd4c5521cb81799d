import { useCallback, useState } from 'react';
import { counted } from '@/kit/numbers/counted';
import type { OpenGame } from '../../open';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useToy } from '../../shared/stage/useToy';
import type { Sung } from '../../shared/voice/call';
import { Line } from '../../shared/words/Line';
import { Onward } from '../../shared/words/Onward';
import { Said } from '../../shared/words/Said';
import { drawPan, freePan, paintPan } from './art';
import { busyOn, placePan } from './layout';
import { asksFor, isBackwards, isOwn, patternOf } from './patterns';
import { nameOf, Spots } from './Spots';
import {
  FIRST,
  favourite,
  type Kept,
  leavePan,
  movePan,
  newPan,
  type PanEvent,
  playField,
  REMEMBERED,
  resting,
  stepPan,
  touchPan,
  wakeDay,
} from './sim';
import { PAN_SOUNDS, usePanSounds } from './sounds';

const PAN = {
  sounds: PAN_SOUNDS,
  first: FIRST,
  place: placePan,
  busy: busyOn,
  paint: paintPan,
  free: freePan,
  make: newPan,
  step: stepPan,
  draw: drawPan,
  hands: { down: touchPan, move: movePan, up: leavePan, resting },
};

const ASKS = {
  notes: 'Tap where the light steps.',
  edge: 'On the edge a note sings higher.',
  both: 'Two lights, two hands.',
  glide: 'Keep your finger on the light.',
  'glide both': 'Keep a finger on each light.',
};

/**
 * A light walks over the steel, and hands go along until they play by themselves. When they rest, night falls: each field holds a moon, as
 * full as it was played, and a moth that has listened plays the tune once more.
 */
export default function Handpan(game: OpenGame) {
  const onEvent = (event: PanEvent) => {
    answer(event);
    if (event.what === 'silent') tell.complete();
    if (event.what === 'sits') setSits(true);
    if (event.what === 'day') setSits(false);
  };
  const { kept, place, act, tell, stage, surface } = useToy(game, PAN, onEvent);
  const answer = usePanSounds(game, tell);
  const [sits, setSits] = useState(kept.night);
  const onPlay = useCallback((at: number, high: boolean) => void act(playField, at, high), [act]);

  const notes = kept.tune.length < REMEMBERED ? counted(kept.tune.length, 'note') : `${REMEMBERED} notes or more`;
  return (
    <Stage {...stage}>
      <Surface {...surface} accessibilityLabel={`Handpan, ${notes} this evening`}>
        {stage.ready && <Spots place={place} onPlay={onPlay} />}
      </Surface>
      {sits ? <Onward say={endOf(kept.tune)} label="Light the lamp" onPress={() => act(wakeDay)} /> : <Line>{wordsFor(kept)}</Line>}
      <Said>{saidOf(kept)}</Said>
    </Stage>
  );
}

function wordsFor({ round, last, tune, out, night }: Kept) {
  if (night) return undefined;
  if (out) return round === 0 ? 'Now play alone. Then take your hands off, and listen.' : undefined;
  if (tune.length > 0) return undefined;
  if (isOwn(round, last)) return isBackwards(round) ? 'It walks home the way you came.' : 'It remembers what you played.';
  return ASKS[asksFor(patternOf(round, last))];
}

function endOf(tune: readonly Sung[]) {
  const notes = new Set(tune.map(({ note }) => note)).size;
  if (notes === 1) return 'One note. The moth got it at once.';
  if (notes === 9) return 'All nine had their turn. The moth took notes.';
  return notes < 5
    ? `${['Two', 'Three', 'Four'][notes - 2]} notes were enough for a sky.`
    : `The moth liked your ${nameOf(favourite(tune))} best.`;
}

function saidOf({ round, last, out, night }: Kept) {
  if (night) return 'It is night. Nine moons stand in the steel.';
  if (out) return 'The light has gone out. Play on, or let it fade.';
  const steps = patternOf(round, last).map((step) =>
    step.map(({ at, high }) => (high ? `edge of ${nameOf(at)}` : nameOf(at))).join(' with '),
  );
  return `The light walks: ${steps.join(', ')}.`;
}

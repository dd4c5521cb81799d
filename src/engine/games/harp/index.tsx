import { useCallback, useState } from 'react';
import { counted } from '@/kit/numbers/counted';
import type { OpenGame } from '../../open';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useToy } from '../../shared/stage/useToy';
import { Line } from '../../shared/words/Line';
import { Onward } from '../../shared/words/Onward';
import { Said } from '../../shared/words/Said';
import { drawHarp, drawKeptHarp, freeHarp, paintHarp } from './art';
import { busyOn, placeHarp } from './layout';
import { inSky, PLOUGH, pieceIn } from './pieces';
import { Spots } from './Spots';
import {
  FIRST,
  type HarpEvent,
  hushHarp,
  type Kept,
  leaveHarp,
  missingStar,
  moveHarp,
  newHarp,
  playOn,
  pluckString,
  resting,
  stepHarp,
  sweepAll,
  touchHarp,
} from './sim';
import { HARP_SOUNDS, useHarpSounds } from './sounds';

const HARP = {
  sounds: HARP_SOUNDS,
  first: FIRST,
  place: placeHarp,
  busy: busyOn,
  paint: paintHarp,
  free: freeHarp,
  make: newHarp,
  step: stepHarp,
  draw: drawHarp,
  drawKept: drawKeptHarp,
  hands: { down: touchHarp, move: moveHarp, up: leaveHarp, resting },
};

/**
 * Each sweep is a chord of an old piece and a thread between the strings. With the last one the cloth is whole: a landscape of its own, woven
 * as the hand went, with a light wherever a single string was plucked.
 */
export default function Harp(game: OpenGame) {
  const onEvent = (event: HarpEvent) => {
    answer(event, newest.current.round);
    if (event.what === 'whole') tell.complete(pieceIn(newest.current.round).title);
    if (event.what === 'through') setStands(true);
    if (event.what === 'again') setStands(false);
    if (event.what === 'breath') setBreath(true);
    if (event.what === 'goes-on' || event.what === 'whole') setBreath(false);
  };
  const { kept, newest, place, act, tell, stage, surface } = useToy(game, HARP, onEvent);
  const answer = useHarpSounds(game, tell);
  const [stands, setStands] = useState(kept.whole);
  const [breath, setBreath] = useState(false);
  const onSweep = useCallback(() => void act(sweepAll), [act]);
  const onHush = useCallback(() => void act(hushHarp), [act]);
  const onPluck = useCallback((at: number) => void act(pluckString, at), [act]);

  const { title, roots } = pieceIn(kept.round);
  return (
    <Stage {...stage}>
      <Surface {...surface} accessibilityLabel={`Harp, ${title}, ${kept.threads.length} of ${counted(roots.length, 'chord')}`}>
        {stage.ready && <Spots place={place} star={missingStar(kept)?.at} onSweep={onSweep} onHush={onHush} onPluck={onPluck} />}
      </Surface>
      {stands ? (
        <Onward say={endOf(kept)} label="New piece" onPress={() => act(playOn)} />
      ) : (
        <Line>{breath ? 'A breath. Lay a finger on the strings.' : wordsFor(kept)}</Line>
      )}
      <Said>{kept.whole ? 'The cloth is whole.' : breath ? 'The piece takes a breath. Lay a hand on the strings.' : ''}</Said>
    </Stage>
  );
}

function wordsFor(kept: Kept) {
  const { round, threads, lights, whole } = kept;
  const { title, roots, asks } = pieceIn(round);
  if (whole) return undefined;
  if (asks === 'soft' && threads.length === 0) return 'The bird sleeps. Stroke ever so lightly.';
  if (threads.length === 0) return round === 0 ? 'Sweep over the strings.' : title;
  const star = missingStar(kept);
  if (star && threads.length === roots.length)
    return star === PLOUGH[PLOUGH.length - 1]
      ? 'The last star. Pluck the string that gleams.'
      : 'Stars are missing. Pluck the string that gleams.';
  if (star && lights.length === 0) return 'One string gleams. Pluck only that one.';
  return (round === 0 || asks === 'soft') && threads.length === 1 ? title : undefined;
}

/** What one's own hand has put into the picture. */
function endOf({ round, threads, lights }: Kept) {
  const { title, asks, ground, guest } = pieceIn(round);
  const loud = threads.reduce((sum, [one]) => sum + one, 0) / Math.max(1, threads.length);
  if (asks === 'stars') {
    const more = lights.length - PLOUGH.length;
    return more > 0 ? `The Plough, and ${counted(more, 'star')} that nobody knew.` : 'The Plough. You hung it there yourself.';
  }
  if (asks === 'soft' && lights.length > 0)
    return lights.length < threads.length
      ? `${title}, and ${counted(lights.length, 'dream')}.`
      : `${title}. The bird slept through it all.`;
  const lamps = lights.filter(([at, along]) => !inSky(at, along)).length;
  if (lamps > 0) return `${title}. ${counted(lamps, 'lamp')} ${ground === 'sea' ? 'on the water' : `in the ${ground}`}.`;
  return loud > 70
    ? `${title}, with wind in it.`
    : loud < 42
      ? `${title}. The ${ground} hardly noticed.`
      : `${title}. The ${guest} came to listen.`;
}

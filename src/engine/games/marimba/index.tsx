/*
 * Shows the marimba's screen and puts its state into words. `MARIMBA` hands layout, simulation and
 * drawing to `useToy`, which gives back the saved state `kept` and the `act` through which the
 * buttons reach the simulation. Events return through `onEvent` for sound, completion and the
 * panel at the end. The helpers under the component only read `kept`, to choose a seat or a
 * sentence.
 */
import { useCallback, useState } from 'react';
import { counted } from '@/kit/numbers/counted';
import type { OpenGame } from '../../open';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useToy } from '../../shared/stage/useToy';
import { Line } from '../../shared/words/Line';
import { Onward } from '../../shared/words/Onward';
import { Said } from '../../shared/words/Said';
import { drawMarimba, freeMarimba, paintMarimba } from './art';
import { SPOTS } from './beetle';
import { busyOn, placeMarimba, tallestOf } from './layout';
import { asksIn, songIn, TICKLISH } from './rounds';
import { BAR_NAMES, Spots } from './Spots';
import {
  callBall,
  FIRST,
  type Kept,
  leaveMarimba,
  type MarimbaEvent,
  moveMarimba,
  newMarimba,
  playBar,
  playOn,
  resting,
  stepMarimba,
  touchMarimba,
} from './sim';
import { MARIMBA_SOUNDS, useMarimbaSounds } from './sounds';

/**
 * It stands outside the component so that `useToy` gets the same object at each render.
 */
const MARIMBA = {
  sounds: MARIMBA_SOUNDS,
  first: FIRST,
  place: placeMarimba,
  busy: busyOn,
  paint: paintMarimba,
  free: freeMarimba,
  make: newMarimba,
  step: stepMarimba,
  draw: drawMarimba,
  hands: { down: touchMarimba, move: moveMarimba, up: leaveMarimba, resting },
};

/**
 * Balls of wood learn from the hand and become its band. When all are caught, one beat is missing; with it the rosewood remembers what it
 * was, and each bar grows roses as tall as it was played.
 */
export default function Marimba(game: OpenGame) {
  // It uses `tell` and `answer`, which are declared further down, so it must not be called before
  // those two hooks have returned.
  const onEvent = (event: MarimbaEvent) => {
    answer(event);
    if (event.what === 'last') tell.complete();
    if (event.what === 'through') setStands(true);
    if (event.what === 'again') setStands(false);
  };
  const { kept, place, act, tell, stage, surface } = useToy(game, MARIMBA, onEvent);
  const answer = useMarimbaSounds(game, tell);
  // A game that was saved in bloom opens with the way on already there, without waiting for a
  // 'through' event.
  const [stands, setStands] = useState(kept.does === 'blooms');
  const onBar = useCallback((at: number) => void act(playBar, at), [act]);
  const onBall = useCallback((at: number) => void act(callBall, at), [act]);

  const strokes = kept.strikes.reduce((sum, count) => sum + count, 0);
  const bunches = kept.vases.length > 0 ? `, ${counted(kept.vases.length, 'bunch', 'bunches')} of roses on the shelf` : '';
  return (
    <Stage {...stage}>
      <Surface {...surface} accessibilityLabel={`Marimba, ${counted(strokes, 'stroke')}${bunches}`}>
        {stage.ready && (
          <Spots
            place={place}
            seat={seatOf(kept)}
            hops={kept.does === 'blooms' ? [] : kept.ways.map((way) => way.length > 0)}
            onBar={onBar}
            onBall={onBall}
          />
        )}
      </Surface>
      {stands ? <Onward say={endOf(kept)} label="Play on" onPress={() => act(playOn)} /> : <Line>{wordsFor(kept, strokes)}</Line>}
      <Said>{saidOf(kept)}</Said>
    </Stage>
  );
}

/**
 * The bar to point out, or -1: the one struck most while a beat is missing, else the next step of
 * a tune or of the tickling.
 */
function seatOf({ round, done, does, strikes }: Kept) {
  const asks = asksIn(round);
  if (does === 'waits') return tallestOf(strikes);
  if (does !== 'plays') return -1;
  // Once `done` is past the end of the list the lookup gives undefined, just as in rounds without
  // a seat, and both become -1.
  return (asks === 'tune' ? songIn(round).bars[done] : asks === 'roll' ? TICKLISH[done] : undefined) ?? -1;
}

/**
 * The order of the questions matters: first what the game does, then whether all balls have `been`
 * awake, and only then the hints of the round.
 */
function wordsFor({ round, does, been, ways, done }: Kept, strokes: number) {
  if (does === 'waits') return 'One beat is missing. It is yours.';
  if (does === 'blooms') return undefined;
  const up = been.filter((one) => one).length;
  if (up === been.length) {
    // All have been awake and none has a way left, so there is nothing to catch and the line stays
    // empty.
    if (ways.every((way) => way.length === 0)) return undefined;
    // Other words are read once more by whoever has played on with them for long.
    return strokes % 400 < 200 ? 'Catch them, one by one.' : 'Tap a ball, and it rolls home.';
  }
  // Nobody is awake after many strokes. Each step that is done allows three more: with `done` at 2
  // the hint comes at stroke 19.
  const lost = up === 0 && strokes > 12 + 3 * done;
  switch (asksIn(round)) {
    case 'listen':
      if (up > 0) return 'It has learnt that from you.';
      // With `done` at 0 and no ball awake, strokes 1 to 12 pass without a word.
      return lost ? 'Now another bar.' : strokes === 0 ? 'Strike a bar, then another.' : undefined;
    case 'tune':
      if (lost) return 'Strike the bar on which she sits.';
      return done === 0 ? 'She sits where the tune goes on.' : songIn(round).title;
    case 'throw':
      if (lost) return 'Lift her ball, and let go over a bar.';
      return up === 0 ? 'Throw one on a bar.' : up === 1 ? 'A flick sideways, and it sees more of the world.' : undefined;
    case 'roll':
      if (lost) return 'Keep two fingers on the bar on which she sits.';
      return done === 0 ? 'Two fingers on her bar. She is ticklish.' : undefined;
  }
}

/** Which bar was played most, and what came of it. */
function endOf({ strikes, spots }: Kept) {
  const silent = strikes.filter((count) => count === 0).length;
  const grown = silent > 4 ? 'Few bars, many roses.' : `${BAR_NAMES[tallestOf(strikes)]} grew tallest.`;
  // At least one spot is named, even when `spots` is still 0.
  return spots < SPOTS.length ? `${grown} The ladybird has ${counted(Math.max(1, spots), 'spot')}.` : `${grown} Seven spots: grown up.`;
}

/**
 * Hopping is read from `ways`, not from `been`: a ball that was awake but has an empty way counts
 * as lying down. Before any ball has `been` awake the text is empty.
 */
function saidOf({ does, ways, been }: Kept) {
  if (does === 'waits') return 'All balls are caught. Strike any bar for the last beat.';
  if (does === 'blooms') return 'Roses grow out of the bars.';
  const hopping = ways.filter((way) => way.length > 0).length;
  if (hopping > 0) return `${counted(hopping, 'ball')} hopping over the bars.`;
  return been.some((one) => one) ? 'The balls lie on the floor.' : '';
}

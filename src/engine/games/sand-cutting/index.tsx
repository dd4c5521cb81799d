/*
 * Wires the sand toy to the shared stage: one table of functions goes to useToy, which gives back
 * the kept state, a way to act on it and the props to draw with. Events from the simulation pass
 * through onEvent, which sounds them and sets three pieces of state. Those and the kept sand
 * decide the line of words shown.
 */
import { useState } from 'react';
import type { OpenGame } from '../../open';
import { useHandSound } from '../../shared/hand/useHandSound';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useToy } from '../../shared/stage/useToy';
import { Line } from '../../shared/words/Line';
import { drawKeptSand, drawSand, freeSand, paintSand } from './art';
import { busyAt, type Place, placeSand } from './room';
import { callMould, cutAll, cutAt, HANDS, stepSand } from './sim';
import { answer, SAND_SOUNDS } from './sounds';
import { freeBaking, newBaking } from './trace';
import { EARLY, inARow, middleOf, toldOf, wordsFor } from './words';
import { FIRST, type Kept, newSand, type SandEvent } from './world';

const SAND = {
  sounds: SAND_SOUNDS,
  first: FIRST,
  place: placeSand,
  busy: busyAt,
  // The heap's picture and its column bounds live in baking, which packHeap reads and refills on
  // this same object.
  make: (kept: Kept, place: Place, still: boolean) => ({ ...newSand(kept, place, still), baking: newBaking() }),
  paint: paintSand,
  free: freeSand,
  step: stepSand,
  draw: drawSand,
  drawKept: drawKeptSand,
  end: freeBaking,
  hands: HANDS,
};

/** A castle of damp sand is cut down to a heap, and the heap becomes the next castle. */
export default function SandCutting(game: OpenGame) {
  const press = useHandSound('sand-press', game);
  const [row, setRow] = useState(0);
  const [early, setEarly] = useState(false);
  const [middle, setMiddle] = useState(false);
  // Uses tell, which is assigned by the useToy call below, so it must not run before that call has
  // returned.
  const onEvent = (event: SandEvent) => {
    answer(event, tell, press);
    // Keeps the longest row of this castle: sizes 1, 2, 3 and, after a pause, 1 leave 3.
    if (event.what === 'cracks') setRow((longest) => Math.max(longest, event.row));
    if (event.what === 'middle') setMiddle(true);
    if (event.what === 'heap' || event.what === 'stands') setMiddle(false);
    if (event.what === 'heap') tell.complete();
    if (event.what === 'stands') setRow(0);
    // Other events leave the early words standing until a castle stands again.
    if (event.what === 'early' || event.what === 'stands') setEarly(event.what === 'early');
  };
  const { kept, act, tell, stage, surface } = useToy(game, SAND, onEvent);
  return (
    <Stage {...stage}>
      <Surface
        {...surface}
        accessible
        accessibilityRole="button"
        accessibilityLabel={toldOf(kept)}
        accessibilityLiveRegion="polite"
        accessibilityActions={kept.pieces.length ? CUTTING : MOULDING}
        onAccessibilityAction={({ nativeEvent: { actionName } }) => {
          // With no pieces left only MOULDING is offered, so the name need not be checked.
          if (!kept.pieces.length) act(callMould);
          else if (actionName === 'all') act(cutAll);
          else act(cutAt, actionName === 'middle' ? 0.5 : 0.22);
        }}
      />
      <Line>{early ? EARLY : middle ? middleOf(kept.castle) : (wordsFor(kept) ?? inARow(row))}</Line>
    </Stage>
  );
}

const CUTTING = [
  { name: 'activate', label: 'Cut off a slice' },
  { name: 'middle', label: 'Cut through the middle' },
  { name: 'all', label: 'Cut all of it into slices' },
];
const MOULDING = [{ name: 'activate', label: 'Press the sand into the mould' }];

/*
 * Joins the parts of the game into one screen. POP_IT gives useToy the functions that lay out,
 * paint, step and draw the toy and answer fingers; useToy hands back what is kept and `act`,
 * through which Spots does the same pushes, turns and swaps without a finger on the canvas. Events
 * come back through onEvent, which makes the sounds and counts full boards.
 */
import { useCallback, useState } from 'react';
import type { OpenGame } from '../../open';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useToy } from '../../shared/stage/useToy';
import { Line } from '../../shared/words/Line';
import { freeToy, paintToy } from './art';
import { drawToy } from './draw';
import { leaveToy, moveToy, touchToy, turnOver } from './hands';
import { busyIn, layOut } from './places';
import { Spots } from './Spots';
import { NEW_BOARD, NEW_KEPT, newToy, type PopEvent, push, resting, stepToy, swap } from './sim';
import { POP_SOUNDS, usePopSounds } from './sounds';

const POP_IT = {
  sounds: POP_SOUNDS,
  /** `turns` is how many full boards have been turned over so far. */
  first: { ...NEW_KEPT, turns: 0 },
  place: layOut,
  busy: busyIn,
  paint: paintToy,
  free: freeToy,
  make: newToy,
  step: stepToy,
  draw: drawToy,
  hands: { down: touchToy, move: moveToy, up: leaveToy, resting },
  longestStep: 0.1,
};

/** Domes of silicone, each with its note. Turned over, the board plays what was pushed, twice as fast. */
export default function PopIt(game: OpenGame) {
  const [firstTune, setFirstTune] = useState(false);
  // Uses `answer`, `tell`, `newest` and `keep`, which are declared further down. That works only
  // because it is called after this render has run past them, not during useToy itself.
  const onEvent = (event: PopEvent) => {
    answer(event);
    if (event.what === 'push' || event.what === 'swap') setFirstTune(false);
    if (event.what !== 'tip' || !event.full) return;
    tell.complete();
    // Read before `keep` raises the count, so the hint appears only with the first full board ever
    // turned. It stays until the next push or swap.
    setFirstTune(newest.current.turns === 0);
    keep({ turns: newest.current.turns + 1 });
  };
  const { kept, newest, keep, place, act, tell, stage, surface } = useToy(game, POP_IT, onEvent);
  const answer = usePopSounds(game, tell);

  const onPush = useCallback((dome: number) => void act(push, dome), [act]);
  const onTurn = useCallback(() => void act(turnOver), [act]);
  const onTake = useCallback((at: number) => void act(swap, at), [act]);

  // What is kept may have no entry yet for this board.
  const board = kept.boards[kept.at] ?? NEW_BOARD;
  const full = board.pushes.length === place.boards[kept.at][0].domes.length;
  return (
    <Stage {...stage}>
      <Surface {...surface}>
        {stage.ready && <Spots places={place} at={kept.at} board={board} onPush={onPush} onTurn={onTurn} onTake={onTake} />}
      </Surface>
      <Line>{full ? 'All in. Turn it over.' : firstTune ? 'They pop out in the order you pushed them in.' : undefined}</Line>
    </Stage>
  );
}

import type { OpenGame } from '../../open';
import { BoardGame, type BoardPlay } from '../../shared/boards/BoardGame';
import { drawGomoku, freeGomoku, type GomokuArt, paintGomoku } from './art';
import { describe, SETTING_STONES, type Table } from './game';
import { answer, GOMOKU_SOUNDS } from './sounds';
import { ABOUT, wordsFor } from './words';
import { GOMOKU_HANDS, type Gomoku, newGomoku, stepGomoku, take } from './world';

/** Slate on wood, a board that hums where something is up, and two bowls. */
const PLAY: BoardPlay<number, Table, Gomoku, GomokuArt> = {
  carrying: SETTING_STONES,
  paint: paintGomoku,
  free: freeGomoku,
  draw: drawGomoku,
  make: newGomoku,
  step: stepGomoku,
  hands: GOMOKU_HANDS,
  take,
  farewell: 'Tilt the board',
  sounds: GOMOKU_SOUNDS,
  answer,
  ink: () => '#F2F8F6',
  about: ABOUT,
  describe,
  words: wordsFor,
};

export default function GomokuGame(game: OpenGame) {
  return <BoardGame game={game} play={PLAY} />;
}

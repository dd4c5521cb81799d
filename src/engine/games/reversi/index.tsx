import type { OpenGame } from '../../open';
import { BoardGame, type BoardPlay } from '../../shared/boards/BoardGame';
import { drawReversi, freeReversi, paintReversi, type ReversiArt } from './art';
import { describe, type Table, TURNING } from './game';
import { answer, REVERSI_SOUNDS } from './sounds';
import { ABOUT, wordsFor } from './words';
import { newReversi, REVERSI_HANDS, type Reversi, stepReversi } from './world';

/** Trapped lines that turn over under a finger, and two towers that tell who has won. */
const PLAY: BoardPlay<number, Table, Reversi, ReversiArt> = {
  carrying: TURNING,
  paint: paintReversi,
  free: freeReversi,
  draw: drawReversi,
  make: newReversi,
  step: stepReversi,
  hands: REVERSI_HANDS,
  sounds: REVERSI_SOUNDS,
  answer: (event, tell, { dark }) => answer(event, tell, dark ? 0 : 1),
  ink: () => '#F2F8F0',
  about: ABOUT,
  describe,
  words: wordsFor,
};

export default function ReversiGame(game: OpenGame) {
  return <BoardGame game={game} play={PLAY} />;
}

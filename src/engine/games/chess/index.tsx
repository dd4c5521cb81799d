import type { OpenGame } from '../../open';
import { BoardGame, type BoardPlay } from '../../shared/boards/BoardGame';
import { stepHands } from '../../shared/boards/hands';
import type { BoardWorld } from '../../shared/boards/play';
import { type ChessArt, drawChess, freeChess, paintChess } from './art';
import { choicesOf, describe, PIECES, type Table } from './game';
import { answer, CHESS_SOUNDS } from './sounds';
import { ABOUT, wordsFor } from './words';

/** A marble set on a table, and the thread that pulls a lost game back to where it tipped. */
const PLAY: BoardPlay<string, Table, BoardWorld, ChessArt> = {
  carrying: PIECES,
  choices: choicesOf,
  paint: paintChess,
  free: freeChess,
  draw: drawChess,
  make: (world) => world,
  step: stepHands,
  sounds: CHESS_SOUNDS,
  answer,
  ink: () => '#FFFFFF',
  about: ABOUT,
  describe,
  words: wordsFor,
};

export default function Chess(game: OpenGame) {
  return <BoardGame game={game} play={PLAY} />;
}

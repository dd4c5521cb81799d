import type { OpenGame } from '../../open';
import { BoardGame, type BoardPlay } from '../../shared/boards/BoardGame';
import { type CheckersArt, drawCheckers, freeCheckers, paintCheckers } from './art';
import type { Move } from './board';
import { DISCS, describe, isJump, type Table } from './game';
import { answer, CHECKERS_SOUNDS } from './sounds';
import { ABOUT, wordsFor } from './words';
import { type Checkers, newCheckers, stepCheckers } from './world';

/** Discs that hop, and the crown that rolls off when a king is taken. */
const PLAY: BoardPlay<Move, Table, Checkers, CheckersArt> = {
  carrying: DISCS,
  paint: paintCheckers,
  free: freeCheckers,
  draw: drawCheckers,
  make: newCheckers,
  step: stepCheckers,
  sounds: CHECKERS_SOUNDS,
  answer,
  ink: () => '#F4F8FA',
  about: ABOUT,
  describe,
  words: wordsFor,
  onMove({ table: { last } }, { best }) {
    if (last && isJump(last)) best({ score: last.length - 1 });
  },
};

export default function CheckersGame(game: OpenGame) {
  return <BoardGame game={game} play={PLAY} />;
}

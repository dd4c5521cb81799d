import type { OpenGame } from '../../open';
import { BoardGame, type BoardPlay } from '../../shared/boards/BoardGame';
import { drawMancala, freeMancala, type MancalaArt, paintMancala } from './art';
import { SEEDS, type Table } from './game';
import { Spots } from './Spots';
import { answer, MANCALA_SOUNDS } from './sounds';
import { ABOUT, wordsFor } from './words';
import { MANCALA_HANDS, type Mancala, newMancala, stepMancalaHands, takeMancala } from './world';

/** A handful that is led round the board, a note for each hollow; after a game, all that was won is in flower. */
const PLAY: BoardPlay<number, Table, Mancala, MancalaArt> = {
  carrying: SEEDS,
  paint: paintMancala,
  free: freeMancala,
  draw: drawMancala,
  make: newMancala,
  step: stepMancalaHands,
  hands: MANCALA_HANDS,
  take: takeMancala,
  Spots,
  sounds: MANCALA_SOUNDS,
  answer,
  ink: () => '#F6F1E4',
  about: ABOUT,
  describe: () => '',
  words: wordsFor,
  onMove({ table: { row } }, { best }) {
    best({ score: row });
  },
};

export default function MancalaGame(game: OpenGame) {
  return <BoardGame game={game} play={PLAY} />;
}

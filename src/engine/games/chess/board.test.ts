import { Chess } from 'chess.js';
import { type Colour, newBoard, type Position, pieceOf, squareOf } from './board';

/** Out of the notation in which positions are exchanged. */
function positionOf(fen: string): Position {
  const [rows, turn, castling, passed, quiet] = fen.split(' ');
  const cells = new Array<number>(64).fill(0);
  rows.split('/').forEach((row, n) => {
    let file = 0;
    for (const sign of row) {
      if (Number(sign)) file += Number(sign);
      else cells[8 * (7 - n) + file++] = pieceOf((sign === sign.toLowerCase() ? 1 : 0) as Colour, 'pnbrqk'.indexOf(sign.toLowerCase()));
    }
  });
  return {
    cells,
    turn: turn === 'w' ? 0 : 1,
    castling: ['K', 'Q', 'k', 'q'].reduce((rights, sign, n) => rights + (castling.includes(sign) ? 1 << n : 0), 0),
    passed: passed === '-' ? -1 : squareOf(passed),
    quiet: Number(quiet),
  };
}

/** How many ways there are to play on for so many moves. */
function count(board: ReturnType<typeof newBoard>, moves: number): number {
  if (!moves) return 1;
  let all = 0;
  for (const move of board.moves()) {
    board.play(move);
    all += count(board, moves - 1);
    board.back();
  }
  return all;
}

test.each([
  ['the beginning', 'rnbqkbnr/pppppppp/8/8/8/8/PPPPPPPP/RNBQKBNR w KQkq - 0 1', 4],
  ['castling, pins and checks', 'r3k2r/p1ppqpb1/bn2pnp1/3PN3/1p2P3/2N2Q1p/PPPBBPPP/R3K2R w KQkq - 0 1', 3],
  ['a pawn taken in passing would open a line', '8/2p5/3p4/KP5r/1R3p1k/8/4P1P1/8 w - - 0 1', 4],
  ['pawns become something else', 'r3k2r/Pppp1ppp/1b3nbN/nP6/BBP1P3/q4N2/Pp1P2PP/R2Q1RK1 w kq - 0 1', 3],
  ['a king in check, and much to take', 'rnbq1k1r/pp1Pbppp/2p5/8/2B5/8/PPP1NnPP/RNBQK2R w KQ - 1 8', 3],
])('it finds as many ways as others do: %s', (_, fen, moves) => {
  const board = newBoard(positionOf(fen));
  expect(count(board, moves)).toBe(new Chess(fen).perft(moves));
  expect(board.position()).toEqual(positionOf(fen));
});

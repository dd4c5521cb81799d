/*
 * Joins the rules of the word search to its drawn world, its sounds and its spoken access, and
 * hands the whole to PuzzleGame. A finger works on the search, whose events come back through
 * `hear` and become moves; the moves change the table, and `show` brings the found words back into
 * the search. Whoever chooses single letters instead goes through `press`, which needs two of them
 * and keeps the first in `seen`.
 */
import type { OpenGame } from '../../open';
import { type Puzzle, PuzzleGame } from '../../shared/puzzle/PuzzleGame';
import { drawSearch, freeSearch, paintSearch, type SearchArt } from './art';
import { leftIn, linesOf, NOTHING_SAID, type Own, SEARCH, type Table } from './game';
import type { Hidden } from './maker';
import { MATTERS } from './matters';
import { middleOf, type Places, placeSearch } from './places';
import { COLUMNS } from './sheet';
import { leaveSearch, moveSearch, newSearch, point, resting, type Search, show, speak, stepSearch, touchSearch } from './sim';
import { answer, SEARCH_SOUNDS } from './sounds';
import { INK, KINDS, wordsFor } from './words';

/** Ten words of one small matter; the letters that are left over have something to say, and it is true. */
const SHEET: Puzzle<typeof SEARCH, Places, Search, SearchArt, Own, { from: number }> = {
  rules: SEARCH,
  own: NOTHING_SAID,
  // For who draws no line: the first letter of a word, and then its last one.
  seen: { from: -1 },
  sounds: SEARCH_SOUNDS,
  place: placeSearch,
  paint(places, { dark }, { matter, letters, words, grade }) {
    // The order is kept, so a place on the slip is also the number of the word.
    const slip = words.map(({ word }) => word);
    return paintSearch(places, MATTERS[matter], letters, slip, grade === 'riddle', dark);
  },
  free: freeSearch,
  make({ start, table, done }, places, still) {
    const search = newSearch(places, start.letters, start.words, table.found, still);
    // A puzzle that is already finished gets the same speech as in `finish`, but is put past it at
    // once.
    if (!done) return search;
    // It has spoken, and whoever came is still there.
    speak(search, leftIn(start), linesOf(MATTERS[start.matter].says));
    search.speaks += 40;
    stepSearch(search, 0); // the letters stand where they speak, also in the picture of what fades away
    // Emptied after the step, so that nothing raised while catching up reaches `hear` as if it had
    // just happened.
    search.events = [];
    return search;
  },
  step: stepSearch,
  draw: drawSearch,
  rehearses: 0.8,
  hands: { down: touchSearch, move: moveSearch, up: leaveSearch, resting },
  hear(event, play, now) {
    answer(event, MATTERS[now.start.matter].guest, play.tell);
    if (event.what === 'found') play.move(event.word);
    // A tap on a letter takes the same way as a letter chosen by `press`, so both can be mixed
    // within one word.
    if (event.what === 'choose') SHEET.press(event.cell, play, now);
    if (event.what === 'stands') play.stands();
  },
  back: ['paper-slips', { volume: 0.3, rate: 1.3 }],
  show({ table }, { act, see }) {
    // A first letter chosen before the table changed is dropped, or the next press would be paired
    // with it.
    see({ from: -1 });
    act(point, []);
    act(show, table.found);
  },
  finish({ start, own }, { act, remember }) {
    act(speak, leftIn(start), linesOf(MATTERS[start.matter].says));
    remember({ spoken: own.spoken + 1 });
  },
  light: (lit, { act }) => act(point, lit ?? []),

  spots({ table, start, done, seen }, places) {
    const { x, y, width, height } = places.slip;
    const { title, says } = MATTERS[start.matter];
    const slip = { label: `${title}: ${done ? says : slipOf(table)}`, x: x + width / 2, y: y + height / 2, width, height, reads: true };
    const letters = Array.from(start.letters, (letter, cell) => ({
      n: cell,
      label: `${letter.toUpperCase()}, row ${Math.floor(cell / COLUMNS) + 1}, column ${(cell % COLUMNS) + 1}`,
      ...middleOf(places, cell),
      width: places.cell,
      selected: cell === seen.from,
    }));
    // The slip has -1, since the numbers from 0 on belong to the cells. Once done, the letters are
    // no longer offered and the slip tells what was said.
    return [{ ...slip, n: -1 }, ...(done ? [] : letters)];
  },
  press(cell, { act, move, say, see }, { start: { words, letters }, seen: { from } }) {
    // Cell 0 is a real choice, so only a negative number means that none is made. The second press
    // clears the choice whether or not it hits.
    see({ from: from < 0 ? cell : -1 });
    act(point, from < 0 ? [cell] : []);
    if (from < 0) return say(`From ${letters[cell].toUpperCase()}. Now the last letter.`);
    // Either end may come first: a word from 3 to 5 is also found by 5 and then 3.
    const ends = (one: Hidden) => (one.from === from && one.to === cell) || (one.from === cell && one.to === from);
    const word = words.findIndex(ends);
    if (word < 0 || !move(word)) say('That is none of them.');
  },
  ink: (dark) => INK[dark ? 'dark' : 'light'],
  words: ({ table, own }) => wordsFor(table, own.spoken),
  another: 'New list',
  kinds: KINDS,
};

export default function WordSearch(game: OpenGame) {
  return <PuzzleGame game={game} puzzle={SHEET} />;
}

/** What is still looked for, read aloud. */
function slipOf({ grid, found }: Table) {
  // `found` holds places in the full list, so the filter has to come before anything that
  // renumbers it. In a riddle, "string" is read as "S, 6 letters".
  const left = grid.words.filter((_, n) => !found.includes(n));
  return left.map(({ word }) => (grid.grade === 'riddle' ? `${word[0].toUpperCase()}, ${word.length} letters` : word)).join(', ');
}

/*
 * Plays rounds on a player from newPlay and checks the row, the notes and what is kept. Letters,
 * choices, hints and sends go in, and the state is read back from the store. The clock is faked,
 * so that the word of the day is the same in each run. What the player last kept can open a second
 * player, as if the game had been started anew.
 */
import { EMPTY, NOTHING, ofDay, type Saved } from './game';
import { newPlay } from './play';

const TODAY = '2027-01-02';

beforeEach(() => {
  // Month 0 is January: this is the evening of TODAY in local time, and both must change together.
  jest.useFakeTimers({ now: new Date(2027, 0, 2, 20) });
});

/**
 * Each save replaces saved, so it is handed out as a function: a plain value would stay as it was
 * at the start.
 */
function open(kept: Partial<Saved> = {}) {
  let saved: Saved = { ...NOTHING, ...kept };
  const onPoem = jest.fn();
  const player = newPlay(
    saved,
    (next) => {
      saved = next;
    },
    onPoem,
  );
  const tell = (word: string) => {
    for (const letter of word) player.type(letter);
    player.send();
  };
  return { ...player, tell, onPoem, now: player.play.getState, saved: () => saved };
}

/** Words that are not the one of that day. */
const WRONG = ['house', 'crane', 'pilot', 'money', 'fuzzy', 'beach'];
const { answer } = ofDay(TODAY);

test('letters are typed, replaced, left out and taken back', () => {
  const { type, erase, choose, now } = open();
  for (const letter of 'slid') type(letter);
  choose(1);
  type('n');
  expect(now()).toMatchObject({ round: { row: 'snid ' }, at: 4, chosen: false });
  choose(0);
  erase();
  choose(3);
  erase();
  expect(now().round.row).toBe(' ni  ');
  // k and f fill the last two places, e goes to the gap at 0, and y is dropped because the row is
  // full.
  for (const letter of 'kfey') type(letter);
  expect(now()).toMatchObject({ round: { row: 'enikf' }, at: 5 }); // from the last place back to the first gap
  for (let n = 0; n < 6; n++) erase();
  expect(now().round.row).toBe(EMPTY);
});

// send looks for gaps, then in the lexicon, then among the tries. The first crane is accepted, so
// only the second word counts as refused.
test.each([
  ['hous', /five letters/],
  ['xqzzy', /don’t know/],
  ['whore', /don’t know/],
  ['crane', /tried that/],
])('%s is not taken, and stays to be changed', (word, note) => {
  const { tell, now } = open();
  tell('crane');
  tell(word);
  expect(now()).toMatchObject({ note: expect.stringMatching(note), refused: 1, round: { tries: ['crane'], row: word.padEnd(5) } });
});

test('the next letter takes the place of a word that was refused, but not of one that is only typed', () => {
  const { tell, type, now } = open();
  for (const letter of 'xqzzya') type(letter);
  expect(now().round.row).toBe('xqzzy');
  // An empty word only sends the row as it stands. The refusal leaves a note, and with a note a
  // full row gives way.
  tell('');
  type('a');
  expect(now()).toMatchObject({ round: { row: 'a    ' }, at: 1, note: '' });
});

test('a hint goes on with what is typed, if a word does', () => {
  const { tell, type, suggest, erase, now } = open();
  tell('house');
  type(answer[0]);
  suggest();
  expect(now()).toMatchObject({ round: { row: expect.stringMatching(`^${answer[0]}`) }, note: expect.stringMatching(/^It fits/) });
  for (let n = 0; n < 5; n++) erase();
  for (const letter of 'xq') type(letter);
  suggest();
  expect(now()).toMatchObject({ round: { row: expect.stringMatching(/^[a-z]{5}$/) }, note: expect.stringMatching(/^No word/) });
});

test('a found word becomes the poem of its day, then there are others', () => {
  const { tell, next, onPoem, saved, now } = open();
  tell('house');
  expect(onPoem).not.toHaveBeenCalled();
  tell(answer);
  expect(onPoem).toHaveBeenCalledTimes(1);
  expect(saved().poems[TODAY]?.toLowerCase()).toMatch(new RegExp(`^house\\W+${answer}\\W+$`));
  tell('crane');
  expect(now().round.tries).toHaveLength(2);
  const again = open(saved());
  expect(again.now().round).toEqual(now().round);
  next();
  expect(now().round).toEqual({ answer: expect.not.stringMatching(answer), tries: [], row: EMPTY });
  expect(saved().further).toBe(1);
});

test('after six tries the word comes by itself, as the last line', () => {
  const { tell, saved, onPoem } = open();
  for (const word of WRONG) tell(word);
  expect(onPoem).toHaveBeenCalledTimes(1);
  // Six tries and the answer make seven words, and each form for seven has the last one on a line
  // of its own.
  expect(saved().poems[TODAY]?.toLowerCase()).toMatch(new RegExp(`\\n${answer}[.!]$`));
});

test('a word begun yesterday goes on, while today’s waits; neither is lost', () => {
  const yesterday = { ...ofDay('2027-01-01'), tries: ['house'], row: 'sm   ' };
  const { now, next, tell, saved } = open({ round: yesterday });
  expect(now().round).toEqual(yesterday);
  next();
  expect(now().round).toEqual(ofDay(TODAY));
  tell(answer);
  next();
  expect(now()).toMatchObject({ round: yesterday, at: 2 });
  tell('ile'); // whatever it was
  // The first next put the round aside, and the second took it out again as it came back.
  expect(saved().aside).toEqual([]);
});

// None of these can go on: one has no tries and an empty row, one is over, and one has tries that
// are no list.
test.each([
  ['nothing was tried', ofDay('2027-01-01')],
  ['it was found yesterday', { ...ofDay('2027-01-01'), tries: [ofDay('2027-01-01').answer] }],
  ['it cannot be read', { answer: 'smile', tries: 'house' }],
])('a new day has its own word when %s', (_, round) => {
  expect(open({ round: round as Saved['round'] }).now().round).toEqual(ofDay(TODAY));
});

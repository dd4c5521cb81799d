/**
 * Holds the fixed catalogue of self-care ideas and deals sets of them for the wheel. The texts are
 * grouped by kind and flattened once, when the module loads, into `IDEAS`; from then on `deal`
 * speaks of an idea by its index there. It builds one shuffled deck for each chosen kind, untried
 * ideas on top, and takes from the decks in turn. No state is kept between deals: the randomness
 * and the set of tried ideas come from the caller, so equal arguments and an equally seeded
 * generator give the same wheel.
 */
export type CatId = 'body' | 'mind' | 'comfort' | 'connect' | 'nature' | 'joy';
export type Cat = { id: CatId; name: string; color: string; deep: string };
/**
 * An idea does not carry its own index, so code that filters `IDEAS` has to keep the index itself,
 * as `ofKind` does.
 */
export type Idea = { cat: CatId; label: string; text: string };

/** The kinds of ideas. */
export const CATS: readonly Cat[] = [
  { id: 'body', name: 'Body', color: '#E8A288', deep: '#C9745A' },
  { id: 'mind', name: 'Mind', color: '#9DB4CF', deep: '#6F8BAF' },
  { id: 'comfort', name: 'Comfort', color: '#EDD08A', deep: '#D3A94F' },
  { id: 'connect', name: 'Connect', color: '#E3A7A2', deep: '#C27474' },
  { id: 'nature', name: 'Nature', color: '#AFCC9C', deep: '#77A36A' },
  { id: 'joy', name: 'Joy', color: '#93C4BE', deep: '#5A9994' },
];

/**
 * `IDEAS` is built along this list, so the order of `CATS` decides the index of every idea. Moving
 * a kind changes what saved numbers mean; a new kind at the end leaves them alone.
 */
export const ALL_CATS = CATS.map(({ id }) => id);

/** Small acts that take minutes. What is saved names an idea by its place here, so the order stays. */
const TEXTS: Record<CatId, Record<string, string>> = {
  body: {
    'Big stretch': 'Reach up as high as you can, then fold down slowly. Do it three times.',
    'Glass of water': 'Pour a full glass of water and drink it slowly, sip by sip.',
    'Short walk': 'Walk for five minutes, anywhere at all, and let your arms swing.',
    'Shake it out': 'Shake your hands, then your arms, then each leg, for one minute.',
    'Shoulder rolls': 'Roll your shoulders back ten times, slowly, and let them drop.',
    'Dance break': 'Put on one song you like and move however you want until it ends.',
    'Kind snack': 'Eat something you like, sitting down, without a screen.',
    'Cool splash': 'Splash cool water on your face and wrists, and pat them dry.',
    Unclench: 'Part your teeth, open your hands and let your belly go for five breaths.',
    'Rest your eyes': 'Cup your palms over your closed eyes, without pressing, for one dark minute.',
  },
  mind: {
    'Box breath': 'In for four, hold for four, out for four, hold for four. Repeat five times.',
    'Brain dump': 'Write down everything on your mind for three minutes, in any order.',
    'One quiet min': 'Sit still for one minute and do nothing but listen to your breath.',
    '5-4-3-2-1': 'Find 5 things to see, 4 to touch, 3 to hear, 2 to smell and 1 to taste.',
    'Kind words': 'Say to yourself what you would say to a good friend who felt like this.',
    'Tiny tidy': 'Clear one small surface, like a bedside table, and leave the rest alone.',
    'Single task': 'Pick the smallest job on your list and do only that for ten minutes.',
    'Phone away': 'Put your phone in another room for twenty minutes. The world will wait.',
    'Read a little': 'Read two pages of a book that asks nothing of you.',
    'Gentle plan': 'Write down one thing for tomorrow that is easy and one that is pleasant.',
  },
  comfort: {
    'Warm drink': 'Make a warm drink and hold the cup in both hands before the first sip.',
    'Cosy blanket': 'Wrap yourself in a blanket and stay there for ten minutes, on purpose.',
    'Soft clothes': 'Change into the softest thing you own, even if it is only the socks.',
    'Warm shower': 'Take a warm shower and let the water rest on your shoulders for a minute.',
    'Hand massage': 'Rub a little cream into each hand, finger by finger, for two minutes.',
    'Feel-good song': 'Play a song that has always been good to you, and only listen.',
    'Soft lighting': 'Turn off the big light and let one small lamp do for the evening.',
    'Early night': 'Go to bed tonight as soon as you are sleepy, and lay out your pyjamas now.',
    'Comfort show': 'Watch one episode of something you know by heart. One is enough.',
    'Self hug': 'Cross your arms, hold your own shoulders and squeeze for three long breaths.',
  },
  connect: {
    'Text a friend': 'Write to someone you like, just to say that you thought of them today.',
    'Say thanks': 'Thank one person today for something small that they did.',
    'Call someone': 'Call someone whose voice you like, even if you only have five minutes.',
    Compliment: 'Tell someone one thing that you honestly like about them.',
    'Pet time': 'Give an animal five minutes of your time, or watch the birds from a window.',
    'Share a laugh': 'Send the last thing that made you laugh to someone who could use it.',
    'Ask for help': 'Ask someone for one small favour. Most people are glad to be asked.',
    'Plan a meetup': 'Suggest a day and a place to someone you have not seen for too long.',
    'Small kindness': 'Do one small thing for somebody else, and tell nobody about it.',
    'Kind no': 'Turn down one thing you have no strength for, kindly and without excuses.',
  },
  nature: {
    'Look outside': 'Look out of a window for two minutes and find three things that move.',
    'Fresh air': 'Open a window wide, or step outside, and take ten slow breaths.',
    Daylight: 'Spend ten minutes in daylight. A window will do if you cannot go out.',
    'Plant care': 'Water a plant, turn it to the light and take off its dry leaves.',
    'Cloud shapes': 'Watch the clouds until you have found an animal, a face and a ship.',
    Barefoot: 'Stand barefoot on grass, sand or a rug for two minutes. Feel each toe.',
    'Listen out': 'Close your eyes and count five different sounds, near and far.',
    'Little treasure': 'Find a leaf, a stone or a feather that pleases you, and bring it home.',
    'Watch the sky': 'Watch the sky change for five minutes — no photo, only you and it.',
    'Moon spotting': 'Look for the moon tonight. If it hides, wish it good night anyway.',
  },
  joy: {
    Doodle: 'Draw without lifting the pen for two minutes. It may look like nothing.',
    'Happy photos': 'Look through your photos until you find three that make you smile.',
    'Sing along': 'Sing one whole song out loud, in the kitchen, the car or the shower.',
    'Small treat': 'Have one small thing you love, and give it your whole attention.',
    Laugh: 'Watch or read the thing that always makes you laugh, one more time.',
    'Look forward': 'Put one nice thing in your calendar for the next seven days.',
    'New fact': 'Look up one thing that you have always wondered about.',
    'Play a game': 'Play one round of a game, alone or with someone, just for the fun of it.',
    'Three good things': 'Write down three good things from today, however small they were.',
    Daydream: 'Look at nothing in particular and let your thoughts wander for five minutes.',
  },
};

/**
 * With ten ideas in each kind, an index is ten times the kind's position plus the idea's position
 * within it: 13 is the fourth of mind, 59 the last of joy. `Object.entries` keeps the written
 * order for these labels, but it puts keys that are whole numbers first, so a label such as '7'
 * would jump ahead and shift its neighbours. An idea added to an earlier kind shifts all ideas of
 * the later ones.
 */
export const IDEAS: readonly Idea[] = ALL_CATS.flatMap((cat) => Object.entries(TEXTS[cat]).map(([label, text]) => ({ cat, label, text })));

/** How many ideas a full wheel holds. */
export const SLOTS = 12;

/**
 * Takes any string, so an unknown id gives undefined and the caller has to allow for it.
 */
export const catOf = (id: string) => CATS.find((cat) => cat.id === id);

/** The places of all ideas of a kind. */
const ofKind = (id: CatId) => IDEAS.flatMap(({ cat }, i) => (cat === id ? [i] : []));

/** In random order: one number for each, drawn in their own order. */
function mixed(ideas: number[], random: () => number) {
  // The numbers are drawn before sorting, one for each idea. A comparator that drew afresh would
  // contradict itself, and the number of draws would hang on the sorting algorithm.
  const keys = new Map(ideas.map((i) => [i, random()]));
  // Sorts the given array in place. That is harmless to `deal`, which passes in new arrays from
  // `filter`.
  return ideas.sort((a, b) => (keys.get(a) as number) - (keys.get(b) as number));
}

/** Deals up to `count` ideas. The kinds take turns, and each gives first what has not been tried. */
export function deal(random: () => number, cats: readonly CatId[], count: number, tried: ReadonlySet<number> = new Set()) {
  const decks = cats.map((id) => {
    const ideas = ofKind(id);
    const fresh = mixed(
      ideas.filter((i) => !tried.has(i)),
      random,
    );
    // Tried ideas go to the bottom instead of being left out, so a kind that has been tried in
    // full can still take its turns. With 0 to 8 tried, the deck of body is 9 and then those nine
    // in random order.
    return [
      ...fresh,
      ...mixed(
        ideas.filter((i) => tried.has(i)),
        random,
      ),
    ];
  });
  // Drawn after all decks are shuffled; drawing it earlier would change the wheel that a given
  // seed deals. With six kinds and a start of 2 the turns go comfort, connect, nature, joy, body,
  // mind. Without kinds it is 0 and the deal is empty.
  const start = Math.floor(random() * decks.length);
  const inTurn = [...decks.slice(start), ...decks.slice(0, start)];
  const rounds = Math.max(0, ...decks.map((deck) => deck.length));
  // Each round takes one card from each deck. `slice` gives an empty array for a deck that has run
  // out, where an index would give undefined. Six kinds fill 12 places in two rounds, with the
  // same kind six places apart; a single kind ends after its ten ideas, short of `count`.
  return Array.from({ length: rounds }, (_, round) => inTurn.flatMap((deck) => deck.slice(round, round + 1)))
    .flat()
    .slice(0, count);
}

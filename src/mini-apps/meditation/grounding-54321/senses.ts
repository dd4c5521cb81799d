/**
 * Holds the script of the exercise: the senses in order, with how many things each asks for, its
 * words, its colours and its suggestions. A run keeps one list per sense and finds its sense by
 * position in `SENSES`, so the order here is also the order of the lists in a draft and of the
 * lines in the journal. `journalText` joins each list with commas and puts a dash where it is
 * empty or absent.
 */
export type SenseSpec = {
  /** How many things it asks for. */
  n: number;
  verb: string;
  title: string;
  prompt: string;
  icon: string;
  /** Its colour by night, and by day. */
  color: string;
  deep: string;
  /**
   * No idea may come twice within one sense, which a test checks; two senses may share one, as
   * smell and taste do with “Coffee”.
   */
  ideas: readonly string[];
};

/**
 * `satisfies` checks each entry against `SenseSpec` while `as const` keeps the exact values as
 * types. A draft whose number of lists differs from the number of entries is dropped, but a new
 * order with the same number would put its items under other senses.
 */
export const SENSES = [
  {
    n: 5,
    verb: 'see',
    title: 'Five things you can see',
    prompt: 'Look around slowly. Let your eyes rest on five things, big or tiny, near or far.',
    icon: 'eye-outline',
    color: '#9CCBFF',
    deep: '#3F86D1',
    ideas: [
      'My own hands',
      'Light on the wall',
      'Something blue',
      'A shadow',
      'The ceiling',
      'A cup',
      'The nearest door',
      'Something round',
      'A plant',
      'The sky outside',
    ],
  },
  {
    n: 4,
    verb: 'feel',
    title: 'Four things you can feel',
    prompt: 'Notice four things that touch you, on your skin or under your hands.',
    icon: 'hand-back-right-outline',
    color: '#FFBFA6',
    deep: '#D06A45',
    ideas: [
      'My feet on the floor',
      'The seat under me',
      'Cloth on my skin',
      'Air on my face',
      'The weight of my hands',
      'Something smooth',
      'Something cool',
      'My chest as I breathe',
    ],
  },
  {
    n: 3,
    verb: 'hear',
    title: 'Three things you can hear',
    prompt: 'Close your eyes for a moment and pick out three sounds.',
    icon: 'ear-hearing',
    color: '#8FDCCB',
    deep: '#23927D',
    ideas: ['My own breath', 'A distant car', 'A clock', 'Someone’s voice', 'The fridge', 'Wind', 'A bird', 'Footsteps', 'Silence'],
  },
  {
    n: 2,
    verb: 'smell',
    title: 'Two things you can smell',
    prompt: 'Breathe in gently through your nose and name two scents. Two that you love count as well.',
    icon: 'flower-outline',
    color: '#E9B8C8',
    deep: '#B0506F',
    ideas: [
      'Coffee',
      'Soap on my hands',
      'Fresh air',
      'Clean laundry',
      'Something cooking',
      'Rain on warm ground',
      'My pillow',
      'Nothing much',
    ],
  },
  {
    n: 1,
    verb: 'taste',
    title: 'One thing you can taste',
    prompt: 'Notice the taste in your mouth right now, or take a slow sip of something.',
    icon: 'food-apple-outline',
    color: '#FFDF9E',
    deep: '#B98512',
    ideas: ['Toothpaste', 'Coffee', 'Tea', 'A sip of water', 'My last meal', 'Just my own mouth'],
  },
] as const satisfies readonly SenseSpec[];

/**
 * 5 + 4 + 3 + 2 + 1 = 15, which a test pins down.
 */
export const TOTAL = SENSES.reduce((total, { n }) => total + n, 0);

/** A run as the journal keeps it, from the items of each sense. */
export const journalText = (lists: readonly (readonly string[])[]) =>
  SENSES.map(({ verb }, sense) => `I could ${verb}: ${lists[sense]?.join(', ') || '—'}`).join('\n');

/**
 * The line breaks inside the backticks are part of the text: the blank lines part its paragraphs.
 */
export const HELP = `This is for moments when you feel anxious or your thoughts race. It moves your attention out of your head and into your senses.

Type what you notice, then tap the + or press return. Or tap a suggestion. Each thing lands on the pile, and between two senses you take a breath. When nothing comes, tap “Skip”: there is no wrong way.

At the end you can save your list to your Journal.`;

/**
 * Keeps the journal's writing prompts, grouped by theme and also as one numbered list, and counts
 * the words of a text. `THEMES` is the source: when the module loads, `ALL_PROMPTS` is built from
 * it by joining the groups in their order, and each text gets its place in the whole as `index`.
 * So the order matters twice, among the themes and inside each of them. `themeOf` leads from the
 * id on a prompt back to the name and colour of its theme. `countWords` has nothing to do with the
 * prompts; it shares only its last result between calls.
 */
export type PromptTheme = {
  /**
   * Copied into `theme` of each entry in `ALL_PROMPTS` and looked up by `themeOf`, so it has to be
   * unique: of two themes with the same id, the second would never be found.
   */
  id: string;
  /** On its tab and above its prompts. */
  name: string;
  color: string;
  /** Stored pages know a prompt by its place: change the words, never the order. */
  prompts: readonly string[];
};

/**
 * The order of the themes counts as much as the order inside them. With fifteen prompts each,
 * `gratitude` takes the indexes 0 to 14, `kindness` 15 to 29, and `future`, the last, 105 to 119.
 * A sixteenth prompt for `gratitude` would push all later ones up by a place, and 15 would no
 * longer be the first of `kindness`. Only a prompt added after the very last one leaves the
 * present indexes as they are.
 */
export const THEMES: readonly PromptTheme[] = [
  {
    id: 'gratitude',
    name: 'Gratitude',
    color: '#E3B04E',
    prompts: [
      'What made today a little easier than it might have been?',
      'Which ordinary object would you miss by tomorrow evening?',
      'Who did something for you lately without making a fuss of it?',
      'What did you eat this week that you would happily eat again?',
      'Describe a spot at home where the light falls well.',
      'Which pair of shoes, chair or pocket has served you well today?',
      'What do you own that has grown better with age?',
      'Whose work, done while you slept, did you rely on this morning?',
      'Name three sounds that you were glad to hear this week.',
      'Which piece of advice has turned out to be worth keeping?',
      'What went right today that nobody will ever mention?',
      'Who taught you something that you now do without thinking?',
      'Write a thank-you note to someone who will never read it.',
      'What did you once wish for that is now just part of your day?',
      'Which stranger’s small kindness do you still remember?',
    ],
  },
  {
    id: 'kindness',
    name: 'Self-kindness',
    color: '#D98A8A',
    prompts: [
      'What would you say to a friend who had had your day?',
      'What did you manage this week on less energy than usual?',
      'Where has a “should” crept into your life that you never chose?',
      'List five things you did today that nobody gave you marks for.',
      'What do you forgive quickly in others, but not in yourself?',
      'Which quiet habit of yours has been looking after you all along?',
      'When did you last rest without having earned it first?',
      'Write the one sentence that you needed to hear this week.',
      'What do you like about the way you listen, cook, laugh or work?',
      'Which old mistake is ready to be put down?',
      'What could you do at half the effort, and who would notice?',
      'How do you talk to yourself when you have dropped something?',
      'Describe yourself as someone who is fond of you would.',
      'What does your tiredness ask for, apart from sleep?',
      'Which small comfort do you keep for guests and could have tonight?',
    ],
  },
  {
    id: 'reflection',
    name: 'Reflection',
    color: '#7E97B8',
    prompts: [
      'Which five minutes of today would you keep?',
      'What has surprised you since breakfast?',
      'What did you change your mind about this week?',
      'Which conversation is still going on in your head?',
      'Describe today as if it were the weather.',
      'What took more out of you this week than you expected?',
      'Where were you when you last felt entirely awake?',
      'What did you notice today that you would normally walk past?',
      'What title would this week have? Write its first line.',
      'Which choice today did you make without noticing that it was one?',
      'What did you leave unsaid, and are you glad of it?',
      'Who crossed your mind today for no reason at all?',
      'Name the moment when the mood of today turned.',
      'What has been the same every day this week, and do you like it?',
      'Which photograph would you have taken today, had you stopped?',
    ],
  },
  {
    id: 'growth',
    name: 'Growth',
    color: '#7FAE76',
    prompts: [
      'What can you do now that you could not do a year ago?',
      'Which thing that you “can’t do” have you simply never been shown?',
      'What did you get wrong lately, and what do you know now?',
      'Plan a first step so small that it fits in before breakfast.',
      'What have you been putting off that would take ten minutes?',
      'Who is good at what you would like to learn, and what would you ask?',
      'Which question have you been carrying around without an answer?',
      'List three things that you were bad at and stayed with.',
      'When did you last feel clumsy, and what were you trying to do?',
      'Which habit began by accident and was worth keeping?',
      'What would you try if nobody ever saw the result?',
      'How do you know when to go on with something, and when to stop?',
      'Describe how you learnt to swim, ride a bicycle or drive.',
      'What do you know about your work that took years to find out?',
      'Which book, film or talk has quietly changed what you do?',
    ],
  },
  {
    id: 'people',
    name: 'Relationships',
    color: '#E08865',
    prompts: [
      'Who do you feel lighter after talking to?',
      'What do you know about a friend that only time could tell you?',
      'Which of your family’s sayings do you catch yourself using?',
      'Who would you like to sit beside on a long train journey?',
      'What has someone said to you that you have kept ever since?',
      'Write the message that you have been meaning to send.',
      'Who knew you before you were any good at what you do?',
      'How do you like to be looked after when you are ill?',
      'Where did you meet the person you trust most, and what came next?',
      'What have you never asked your parents or grandparents?',
      'Describe somebody you love without saying how they look.',
      'Whose door could you knock on without ringing first?',
      'What might someone close to you be finding hard at the moment?',
      'Which old argument looks different to you now?',
      'When do you feel most like yourself in company?',
    ],
  },
  {
    id: 'calm',
    name: 'Calm & worries',
    color: '#6E9FC4',
    prompts: [
      'What is on your mind that could wait until tomorrow?',
      'Where in your body does today still sit?',
      'Write down every unfinished thing, large or small, and leave it here.',
      'Which worry has called on you most often this week?',
      'What would you think about if your biggest worry were gone?',
      'How did the last thing that you dreaded actually turn out?',
      'What can you hear right now, from the nearest sound to the furthest?',
      'Which part of your biggest problem is not yours to solve?',
      'Name one thing that you are quite sure of.',
      'What helps you first: fresh air, water, company or quiet?',
      'What is the kindest explanation for the thing that upset you?',
      'Where would you go if you had an hour and no phone?',
      'Describe the calmest room that you have ever been in.',
      'What are you bracing for, and how long can it wait?',
      'When did your shoulders last drop, and what had just happened?',
    ],
  },
  {
    id: 'joy',
    name: 'Joy & play',
    color: '#E2A23A',
    prompts: [
      'What made you smile today before you knew why?',
      'Which game could you play for hours as a child?',
      'What would you do with a free afternoon and nobody to please?',
      'List ten small pleasures that cost nothing.',
      'Which song do you turn up every single time?',
      'Who or what last made you laugh until it hurt?',
      'What do you collect, even if you would never call it a collection?',
      'Plan a picnic for the weather that you actually have.',
      'What is the silliest thing that you know by heart?',
      'Which smell takes you straight back to a happy day?',
      'Where in your town do you go just because you like it there?',
      'Describe the best meal that you ever ate with your hands.',
      'What were you doing the last time you lost track of the clock?',
      'Which season suits you best, and what do you do in it?',
      'What did you enjoy this week that you would not admit to everyone?',
    ],
  },
  {
    id: 'future',
    name: 'Dreams & future',
    color: '#4E9E95',
    prompts: [
      'What would an ordinary Tuesday be like, five years from now?',
      'Which place would you like to see again before anywhere new?',
      'What are you looking forward to, however small?',
      'Write a postcard to yourself from one year ahead.',
      'What would you like to be able to say when this month ends?',
      'Which dream have you outgrown, and what has taken its place?',
      'Who would you like to meet, and what would you cook for them?',
      'What would you begin if you knew that it could take ten years?',
      'How would you like your home to feel next winter?',
      'What do you hope will never change?',
      'Plan a day off next month, from waking up to going to bed.',
      'What could you plant, start or put aside now, to find again in spring?',
      'What would you like people to ask your advice about one day?',
      'Where could you be on the next clear night, looking up?',
      'What does enough look like to you?',
    ],
  },
];

/**
 * A prompt taken out of its group. It carries no more than the id of its theme; `themeOf` gives
 * the name and the colour.
 */
export type JournalPrompt = {
  /**
   * The `id` of the theme, not the `name` that is shown. It is a plain string, so the type does
   * not catch a misspelt one.
   */
  theme: string;
  text: string;
  /** Its place in `ALL_PROMPTS`. */
  index: number;
};

/**
 * Two passes, because the index inside a theme starts from 0 again with each theme. `flatMap`
 * first makes one list, and the second `map` numbers it right through: the first prompt of
 * `people`, the fifth theme, gets 4 × 15 = 60. As `index` equals the position,
 * `ALL_PROMPTS[index]` finds a prompt again without a search.
 */
export const ALL_PROMPTS: readonly JournalPrompt[] = THEMES.flatMap(({ id, prompts }) => prompts.map((text) => ({ theme: id, text }))).map(
  (prompt, index) => ({ ...prompt, index }),
);

/**
 * Gives undefined for an id that no theme has, and also when there is no id, so a caller must be
 * ready for a missing theme.
 */
export const themeOf = (id?: string) => THEMES.find((theme) => theme.id === id);

/**
 * Has no `g` flag, so `test` remembers no position and one shared expression serves every call.
 */
const SPACE = /\s/;
/**
 * Agrees with `SPACE` for every code, but asks the expression only from 160 on, where the no-break
 * space is the first. Below that, the spaces are 32 and 9 to 13, from tab to carriage return. An
 * “a”, 97, is settled by three comparisons of numbers, without making a string.
 */
const isSpace = (code: number) => code === 32 || (code < 14 && code > 8) || (code > 159 && SPACE.test(String.fromCharCode(code)));

/**
 * The last text and its count, shared by all callers. The first value is already right for an
 * empty text. There is room for one text only: two that are asked for in turn push each other out
 * and are counted anew each time.
 */
let counted = { text: '', words: 0 };

/** Whatever stands between spaces is a word, a lone dash too. Each letter on a long page asks for the same count again. */
export function countWords(text: string) {
  // Strings are compared by what they contain, so an equal text built afresh is recognised too.
  if (text === counted.text) return counted.words;
  let words = 0;
  // False at the start, so a word in the very first place is counted.
  let inWord = false;
  for (let i = 0; i < text.length; i++) {
    // Goes by UTF-16 units. A character made of two of them, such as an emoji, does not split a
    // word, as neither half is a space.
    const space = isSpace(text.charCodeAt(i));
    // A word counts where it begins, on the step from space to anything else. Runs of spaces
    // therefore add nothing, and the last word needs no space after it: “so  – yes” makes 1 at the
    // s, 2 at the dash and 3 at the y.
    if (!space && !inWord) words++;
    inWord = !space;
  }
  counted = { text, words };
  return words;
}

/** What to look for, one kind at a time. They only help to begin: no note keeps them. */
export const PROMPTS = [
  'Somebody who was kind to you',
  'A warm drink, and where you had it',
  'The best bite you ate today',
  'A sound you were glad to hear',
  'Light that fell somewhere beautiful',
  'Something your hands did well',
  'A message that made you smile',
  'The softest thing you touched',
  'A tree, a plant or a weed you noticed',
  'A small job that is done now',
  'An animal you met, or one you live with',
  'A smell that took you back',
  'Someone who makes things easier',
  'A quiet minute, even a short one',
  'Something that made you laugh',
  'The weather at its best moment',
  'A song that fitted the day',
  'Something you own and use with pleasure',
  'A thing that went better than you feared',
  'A memory that still keeps you warm',
  'A place where you can breathe out',
  'Something you learned, however small',
  'A stranger who did the right thing',
  'A moment when you felt at home',
  'A rest that you allowed yourself',
  'Something old that still works',
  'The sky, at any hour of today',
  'A time you were patient',
  'Clean sheets, dry socks, a hot shower',
  'Something to look forward to',
];

/**
 * In the order of the slips, and as many as `BLANK` in `useJar.ts` has places. Another slip there
 * needs another line here.
 */
export const PLACEHOLDERS = ['The first good thing…', 'Another one, big or small…', 'And one more…'];

/**
 * These sentences promise what `useJar.ts` does, so they change together: "up to three" is the
 * number of slips, and blank ones are skipped. "Every note" holds beyond the stars, since a shake
 * picks from the whole journal while the jar shows only a limited number of the oldest.
 */
export const HELP = [
  'Write down up to three good things. Each slip of paper folds itself into a star, flies into the jar and stays there.',
  'The jar gathers every note you ever write. Shake your phone or tap the jar, and one of them comes back to you by chance.',
  'The list button shows all your notes, and there you can remove one. They are saved to your Journal, on this device only.',
];

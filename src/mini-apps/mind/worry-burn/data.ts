/** Beginnings of a sentence, for whom the empty paper is too much. */
export const STARTERS = [
  "I'm worried that ",
  "I can't stop thinking about ",
  'I feel guilty about ',
  "I'm afraid ",
  'It hurts that ',
  'I keep replaying ',
];

export const SOUNDS = ['flame', 'sizzle', 'crack', 'wind-gust', 'rustle'];

export const HELP = [
  'Write down what weighs on you, as much or as little as you like. Then press and hold the paper to light it. Keep holding and the flame spreads; let go and it smoulders slowly. Hold another spot to light a second flame.',
  'The words go with the paper. Nothing that you write here is stored anywhere: the app only counts that a worry was let go.',
  'Putting a worry into words and then letting the paper go can loosen its grip on you.',
];

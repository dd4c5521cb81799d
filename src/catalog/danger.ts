import { plain } from './search';

/** For somebody in danger. It names no number: they differ by country. */
export const IN_DANGER =
  'If you are in danger or thinking about harming yourself, please call your local emergency number or a crisis line right away.';

/** How people say it, slips of the hand included. To show help once too often does no harm. */
const CRIES = [
  'su+i?[cs]i?d\\w*', // suicide, suicidal, sucide, suiside
  'suizid\\w*',
  'unalive',
  'self ?(harm|injur|hurt)\\w*',
  '(kill|hurt|harm|cut|hang|injur|drown|starv|poison|hit|beat)\\w* (my ?self|me)',
  'over ?dos\\w*',
  '(want|wanna|wish|ready|going|gonna|let) (\\w+ ){0,3}die',
  '(want|wanna|wish|better|rather) (\\w+ ){0,4}dead',
  '(end|take|ending|taking) my (own )?life',
  '(end|ending) it all',
  '(dont|not|cant|cannot) (want to |wanna )?(live|exist|go on|wake up|be alive|be here)',
  'no (reason|point) (to live|in living|to go on)',
  '(help|hot|crisis|life) ?lines?',
  'emergency',
];
const CRY = new RegExp(`\\b(${CRIES.join('|')})\\b`);

/** Whether a search sounds as if somebody may be in danger. */
export const soundsLikeDanger = (query: string) =>
  CRY.test(
    plain(query)
      .replace(/['’]/g, '')
      .replace(/[^a-z]+/g, ' '),
  );

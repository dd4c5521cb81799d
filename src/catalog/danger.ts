import { plain } from './search';

/** For somebody in danger. It names no number: they differ by country. */
export const IN_DANGER =
  'If you are in danger or thinking about harming yourself, please call your local emergency number or a crisis line right away.';

/** How people say it, alone or inside a sentence. "…" stands for up to four words. To show help once too often does no harm. */
const CRIES = [
  // No more life
  'su+i?[cs]i?d\\w*', // suicide, suicidal, sucide, suiside
  'suizid\\w*',
  'unaliv\\w*',
  'kms',
  'ctb',
  'death',
  'dying|dieing',
  '(want|wanna|need|wish|hope|ready|going|gonna|let|how|ways?|could|might|should|rather|when|if) … (die|died)',
  'want to die|(let me|i|ill|painless|please) die',
  '(want|wanna|wish|better|rather|feel) … dead|(better )?off dead|dead inside',
  '(want|wanna|wish|need|could|just) … (disappear|dissapear|vanish|cease|stop existing|not exist|be gone|sleep forever)',
  '(sleep|gone|disappear) forever',
  '(dont|not|cant|cannot|never|no longer) (want to |wanna )?(live|living|exist|go on|carry on|keep going|wake up|be alive|be here|be around)',
  'never been born|not been born|was never born|wasnt born',
  '(tired|sick|done|weary|exhausted|finished) (of|with) (\\w+ )?(living|life|being alive|existing|existence|everything|it all)',
  '(hate|end|take|ending|taking|ended|lose|losing) my (own )?(life|self)',
  'hate (being alive|living|life)',
  '(end|ending) (it|me|everything|things|the pain|this pain|the suffering)',
  '(make|want) … (pain|hurting|suffering|it all) … (stop|end|go away|over)',
  '(nothing|nobody|no one|noone|anything) … to live for',
  '(no|any|what|whats) … (reason|point) (to live|of living|in living|to go on|in going on|of going on|to be alive|of life|in life|anymore)',
  'life … (worthless|pointless|meaningless|not worth|isnt worth)|(not|isnt) worth (living|it anymore)',
  'why … (alive|live|go on|keep going|exist)',
  '(better|happier|easier|fine) (off )?without me|world without me|burden',
  '(no ?one|nobody|anyone|anybody) … (miss me|if i|when im gone)',
  'when im gone|my funeral|my will',
  'no way (out|forward)|no other way|no escape|no future|no hope|hopeless|worthless|helpless|despair\\w*',
  '(cant|cannot|couldnt) (\\w+ )?(do|take|bear|stand|handle|face|fight) (this|it|life|any ?more|another|tomorrow)|cant any ?more|cant cope',
  '(give|giving|given) up on (life|myself|everything)|(im|ive|i) (\\w+ )?(give|giving|given) up',
  '(goodbye|farewell|last|suicide) (letter|note|message)',
  // Hands on oneself
  'self ?(harm|injur|hurt|mutilat)\\w*',
  'kill my ?self',
  '(kill|hurt|harm|cut|hang|hung|injur|drown|starv|poison|hit|beat|burn|stab|shoot|shot|punish|strangl|suffocat|end|off)\\w* (my ?self|me)',
  '(cut|slit|slash|slic|burn|scratch)\\w* (\\w+ )?(wrists?|arms?|legs?|thighs?|skin|veins?|throat)',
  'i … cut$|urges? to cut',
  'over ?dos\\w*|od(ed|ing)?',
  '(take|took|taken|taking|swallow|swallowed|ate|eat|had) … (pills|tablets|painkillers|medication|meds|bleach|poison)',
  '(many|all) (\\w+ )?(pills|tablets|painkillers|meds)|(drink|drank|drinking) bleach',
  '(jump|jumping|jumped|walk|step) … (bridge|roof|window|balcony|building|cliff|train|traffic|car)',
  'noose|razor ?blades?|i (\\w+ )?relapsed?',
  // The hands of others, or on others
  'abuse[drs]*|abusing|abusive',
  'danger|dangerous|in danger|unsafe|(not|dont feel|never) safe',
  'raped?|rapist|raping|molest\\w*|assault\\w*|violen(t|ce)|traffick\\w*',
  '(he|she|they|dad|mum|mom|husband|wife|boyfriend|girlfriend|partner|father|mother|brother|ex) … (hit|hits|hitting|beat|beats|chok\\w+|strangl\\w+|hurts?|hurting|threaten\\w*|touch\\w*|forc\\w+|kick\\w*|stalk\\w*) (me|us|my \\w+)',
  '(scared|afraid|frightened|terrified) (of|to go) … (him|her|them|home|husband|wife|boyfriend|girlfriend|partner|dad|father|mum|mom|mother|myself|what i)',
  '(kill|hurt|harm|stab|shoot)\\w* (him|her|them|somebody|someone|people|my (baby|child|kids?|son|daughter|husband|wife|partner|\\w*friend))',
  'hear(ing)? voices|voices (tell|in my head)',
  // Help at once
  'crisis',
  '(help|hot|crisis|life) ?lines?|samaritans',
  'emergency|emergencies|ambulance|911|999|112|988',
  '(cant|cannot) breathe?|chest pain|heart attack|bleeding',
  '(need|get|want|please|somebody|someone|anybody|anyone) help',
];

/** They are somebody's cry alone, or beside I, me or my. Beside others they may mean a game. */
const ALONE = 'help|helping|harm|harming|harmed|hurt|hurting|cutting|pills?|die|dead|kill|killing|scared|empty|powerless';
const I = '(i|im|ive|id|me|my|myself)';

const asPattern = (cry: string) => cry.replaceAll(' … ', ' (\\w+ ){0,4}').replace(/([a-z]) (?=[a-z])/g, '$1 ?');
const CRY = new RegExp(`\\b(${CRIES.map(asPattern).join('|')})\\b`);
const CRY_ALONE = new RegExp(`^(${ALONE})$|\\b${I} (\\w+ ){0,3}(${ALONE})\\b|\\b(${ALONE}) (\\w+ ){0,3}${I}\\b`);

/** Words of their own, one slip away from a cry. */
const NO_SLIPS =
  'dagger dearth dieting ding drying dyeing hurtling moles noise nose polls pulls rapped rapping rasping sacred scare scarred'.split(' ');

/** The words of all cries, for a finger that slips. */
const KNOWN = [...new Set([...CRIES, ALONE].join(' ').match(/[a-z]{4,}/g))];

const KEYS = ['qwertyuiop', 'asdfghjkl', 'zxcvbnm'];

function areBeside(letter: string, other: string) {
  const [row, otherRow] = [letter, other].map((letter) => KEYS.findIndex((keys) => keys.includes(letter)));
  if (row < 0 || otherRow < 0 || Math.abs(row - otherRow) > 1) return false;
  return Math.abs(KEYS[row].indexOf(letter) - KEYS[otherRow].indexOf(other)) <= 1;
}

/** Whether one slip after the first letter makes one word of the other: letters swapped, one too many or too few, or the key beside. */
function isSlip(typed: string, meant: string) {
  let start = 0;
  while (start < typed.length && typed[start] === meant[start]) start++;
  if (start === 0) return false;
  const [rest, other] = [typed.slice(start), meant.slice(start)];
  if (rest[0] === other[1] && rest[1] === other[0] && rest.slice(2) === other.slice(2)) return true;
  if (meant.length < 5) return false;
  if (rest.slice(1) === other || rest === other.slice(1)) return true;
  return rest.slice(1) === other.slice(1) && areBeside(rest[0], other[0]);
}

const meant = (word: string) =>
  word.length < 4 || KNOWN.includes(word) || NO_SLIPS.includes(word) ? word : (KNOWN.find((known) => isSlip(word, known)) ?? word);

/** Whether a search, or a word for a feeling, sounds as if somebody may be in danger. */
export function soundsLikeDanger(query: string) {
  const words = plain(query)
    .replace(/['’‘`´]/g, '')
    .replace(/([a-z])\1{2,}/g, '$1') // heeelp
    .replace(/[^a-z0-9]+/g, ' ')
    .trim();
  return [words, words.split(' ').map(meant).join(' ')].some((words) => CRY.test(words) || CRY_ALONE.test(words));
}

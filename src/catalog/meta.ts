/*
 * Derives a mini-app's duration and intensity when its list gives none. Sets of ids hold the
 * exceptions and are asked first; category and tags decide the rest. A value written in the list
 * wins over both, so a set has no effect on such an entry.
 */
import type { CatalogEntry, Duration, Intensity, ListedEntry } from './types';

const LONG_APPS = new Set([
  'body-scan',
  'progressive-muscle',
  'yoga-nidra',
  'bedtime-stories',
  'wind-down',
  'safe-place',
  'sudoku',
  'kenken',
  'futoshiki',
  'nonogram',
  'jigsaw',
  'mahjong',
  'bridges',
  'klondike',
  'freecell',
  'spider',
  'chess',
  'checkers',
  'reversi',
  'battleship',
  'mancala',
  'color-by-number',
  'mandala-coloring',
  'pixel-studio',
  'watercolor',
  'calligraphy',
  'carpet-cleaning',
  'car-wash',
  'power-wash',
]);

const SHORT_APPS = new Set([
  'physiological-sigh',
  'sos-breath',
  'mindful-minute',
  'grounding-54321',
  'memory-match',
  'tic-tac-toe',
  'lights-out',
  'maze',
  'scratch-reveal',
  'peel-off',
  'mirror-defog',
]);

/**
 * Keeps an id at '5m' where the sleep category or a 'quick' tag would decide otherwise.
 */
const MEDIUM_APPS = new Set([
  'window-cleaning',
  'shoe-cleaning',
  'fish-tank-clean',
  'dish-washing',
  'dust-off',
  'rust-polish',
  'dog-wash',
  'vacuum',
  'sweeping',
  'wood-sanding',
  'pool-skimming',
  'ice-melt',
  'lawn-mower',
  'leaf-raking',
  'hedge-trimming',
  'lava-lamp',
  'fluid-swirl',
  'rain-window',
  'water-ripples',
  'fireworks',
  'sparkler',
  'magnet-balls',
  'dominoes',
  'game-2048',
  'word-search',
  'word-garden',
  'daily-word',
  'spelling-hive',
  'tripeaks',
  'pyramid',
]);

const LIVELY_APPS = new Set([
  'bubble-wrap',
  'pop-it',
  'balloon-pop',
  'popcorn',
  'switch-board',
  'clicky-keys',
  'bouncy-balls',
  'fireworks',
  'fidget-spinner',
  'dice-tray',
  'glass-smash',
  'fruit-slice',
  'paper-shredder',
  'energize-breath',
  'drum-circle',
  'piano-tiles',
  'coin-pusher',
  'connect-four',
  'minesweeper',
]);

/**
 * Exceptions to the rule that arcade games are lively; an id of another category has no effect
 * here.
 */
const CALM_ARCADE_APPS = new Set([
  'leaf-drift',
  'firefly-catch',
  'star-catcher',
  'space-drift',
  'zen-snake',
  'paper-plane',
  'tower-blocks',
]);

/**
 * The first match wins, so an id in several sets takes the longest set's answer only because that
 * set is asked first.
 */
function durationOf({ id, category, tags }: ListedEntry): Duration {
  if (LONG_APPS.has(id)) return '15m+';
  if (SHORT_APPS.has(id)) return '1m';
  if (MEDIUM_APPS.has(id)) return '5m';
  if (category === 'sleep') return '15m+';
  const oftenShort = category === 'fidget' || category === 'mind' || category === 'satisfying';
  // Both conditions are needed: 'pin-art' is satisfying and quick, so '1m'; 'zen-garden' lacks the
  // tag, so '5m'.
  return oftenShort && tags.includes('quick') ? '1m' : '5m';
}

function intensityOf({ id, category }: ListedEntry): Intensity {
  // Asked before the category, so a music or fidget entry can be lively too.
  if (LIVELY_APPS.has(id)) return 'lively';
  return category === 'arcade' && !CALM_ARCADE_APPS.has(id) ? 'lively' : 'calm';
}

/** Fills in how long a mini-app takes and how lively it is, where its list does not say. */
export const withMeta = (entry: ListedEntry): CatalogEntry => ({
  ...entry,
  duration: entry.duration ?? durationOf(entry),
  intensity: entry.intensity ?? intensityOf(entry),
});

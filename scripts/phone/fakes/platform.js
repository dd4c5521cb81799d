/**
 * Answers with fixed settings: normal font size and full motion.
 */
const orAny = require('./orAny.js');
const known = {
  __esModule: true,
  useFontScale: () => 1,
  useReducedMotion: () => false,
  letScreenRest: () => () => {},
  fitLine: () => ({}),
};
module.exports = orAny(known);

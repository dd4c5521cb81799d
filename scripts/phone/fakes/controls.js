/**
 * Hands saved values straight back, with `save` called when a change ends.
 */
const orAny = require('./orAny.js');
module.exports = orAny({
  __esModule: true,
  useLasting: (value) => value,
  usePending: (saved, save) => [saved, { onChange() {}, onEnd: save }],
  useLargeText: () => false,
});

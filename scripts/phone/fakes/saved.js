/**
 * Holds screen state in memory alone: values start from a global or the given default, and later
 * changes are not written back.
 */
const { useState, createContext } = require('react');
/** Screens that save begin with what `globalThis.__SAVED` has for them. */
const saved = (key, first) => {
  const own = globalThis.__SAVED?.[key];
  // Objects are merged over the defaults, so { a: 1, b: 2 } with { b: 3 } saved gives { a: 1, b: 3
  // }. Arrays and simple values are replaced whole.
  return own === undefined ? first : first && typeof first === 'object' && !Array.isArray(first) ? { ...first, ...own } : own;
};
module.exports = {
  __esModule: true,
  usePersistentState(key, first) {
    const [value, set] = useState(() => saved(key, first));
    return [value, set, true];
  },
  SavedKeys: createContext(undefined),
  readSavedState: (key, first) => Promise.resolve(saved(key, first)),
  clearPersistentCache() {},
  beginWithout() {},
};

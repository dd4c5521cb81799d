/**
 * Plays a router whose screen is in focus, without parameters or focus effects.
 */
const orAny = require('./orAny.js');
module.exports = orAny({ __esModule: true, useIsFocused: () => true, useLocalSearchParams: () => ({}), useFocusEffect() {} });

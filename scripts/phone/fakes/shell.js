/**
 * Reduces the shell to its children followed by its footer.
 */
const orAny = require('./orAny.js');
const known = { __esModule: true, Shell: ({ children, footer }) => [children, footer] };
module.exports = orAny(known);

const any = require('./any.js');
/** A package of which only `known` matters. What is known is found at once, as in the real one. */
module.exports = (known) => Object.setPrototypeOf(known, any);

/**
 * Describes one fixed Android phone, with its light scheme, its screen and its sound of silence
 * towards listeners. Components are bare markers with `__host`, for which react.js shows the
 * children and calls nothing.
 */
const orAny = require('./orAny.js');
const host = (name) => ({ __host: true, name });
const SCREEN = { width: 412, height: 915, scale: 2.625, fontScale: 1 };
const native = {
  __esModule: true,
  Platform: { OS: 'android', Version: 34, select: (of) => ('android' in of ? of.android : 'native' in of ? of.native : of.default) },
  PixelRatio: { get: () => 2.625, getFontScale: () => 1, roundToNearestPixel: (x) => x, getPixelSizeForLayoutSize: (x) => 2.625 * x },
  Dimensions: { get: () => SCREEN, addEventListener: () => ({ remove() {} }) },
  useWindowDimensions: () => SCREEN,
  useColorScheme: () => 'light',
  StyleSheet: {
    create: (styles) => styles,
    // Nested lists are flattened first, then merged from left to right, so a later style wins.
    // Empty entries such as `false` add nothing.
    flatten: (style) => Object.assign({}, ...[].concat(style).flat(9)),
    absoluteFill: {},
    absoluteFillObject: {},
    hairlineWidth: 0.4,
    compose: (a, b) => [a, b],
  },
  AppState: { currentState: 'active', addEventListener: () => ({ remove() {} }) },
  AccessibilityInfo: {
    // A promise, as callers chain on it; it settles within a turn of the fake loop.
    isReduceMotionEnabled: () => Promise.resolve(false),
    isScreenReaderEnabled: () => Promise.resolve(false),
    addEventListener: () => ({ remove() {} }),
    announceForAccessibility() {},
  },
  I18nManager: { isRTL: false },
};
for (const name of [
  'View',
  'Text',
  'Pressable',
  'ScrollView',
  'Image',
  'TextInput',
  'Modal',
  'FlatList',
  'ActivityIndicator',
  'KeyboardAvoidingView',
  'Switch',
])
  native[name] = host(name);
module.exports = orAny(native);

/*
 * Loads CanvasKit, then mounts the gallery in the element `root`, with the query parameters of the
 * page's address as its props, all of them strings.
 */
import { LoadSkiaWeb } from '@shopify/react-native-skia/lib/module/web';
import wasm from 'canvaskit-wasm/bin/full/canvaskit.wasm';

LoadSkiaWeb({ locateFile: () => wasm }).then(() => {
  Object.values(require('@/platform/canvasMemory'))[0](CanvasKit);
  const { AppRegistry } = require('react-native');
  const { createElement } = require('react');
  // Required only now, because Skia's web build needs the global `CanvasKit` when its modules are
  // evaluated.
  const { Bench } = require('./bench');
  const params = Object.fromEntries(new URLSearchParams(location.search));
  AppRegistry.registerComponent('main', () => () => createElement(Bench, params));
  AppRegistry.runApplication('main', { rootTag: document.getElementById('root') });
});

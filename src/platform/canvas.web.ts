import { LoadSkiaWeb } from '@shopify/react-native-skia/lib/module/web';
import wasm from 'canvaskit-wasm/bin/full/canvaskit.wasm';
import { freeCanvasMemory } from './canvasMemory';

let ready: Promise<void> | undefined;

/** Skia's modules take the global CanvasKit when they are first evaluated, so nothing that draws may be opened before this resolves. */
export function canvasReady() {
  ready ??= LoadSkiaWeb({ locateFile: () => wasm }).then(
    () => freeCanvasMemory(CanvasKit),
    (error) => {
      ready = undefined; // the next one to ask tries again
      throw error;
    },
  );
  return ready;
}

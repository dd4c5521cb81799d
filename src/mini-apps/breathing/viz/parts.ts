import { artPictures } from '@/generated/pictures';
import type { Part } from '@/kit/canvas/pictures';

/**
 * Where the pictures of the figures stand, in hundredths of the scene's radius or, for what flies, of its length. The maker of the
 * pictures reads it as well; `detail` is in pixels for each of these units.
 */
export const BOX = {
  'breath-face': { x: -100, y: -130, width: 200, height: 276, detail: 4.5 },
  'breath-thumb': { x: -20, y: -30, width: 72, height: 112, detail: 4.5 },
  'breath-finger': { x: -20, y: -30, width: 72, height: 112, detail: 4.5 },
  'breath-lungs': { x: -100, y: -110, width: 200, height: 200, detail: 4.5 },
  'breath-lungs-full': { x: -100, y: -110, width: 200, height: 200, detail: 4.5 },
  'daisy-outer': { x: -104, y: -104, width: 208, height: 208, detail: 3 },
  'daisy-inner': { x: -88, y: -88, width: 176, height: 176, detail: 3 },
  'daisy-heart': { x: -32, y: -32, width: 64, height: 64, detail: 4 },
  bee: { x: -52, y: -52, width: 112, height: 140, detail: 3.5 },
  'bee-wings': { x: -4, y: -8, width: 66, height: 56, detail: 3.5 },
  'bee-wings-beating': { x: -30, y: -64, width: 100, height: 130, detail: 3 },
} as const;

/** As `useParts` takes them. */
export function partsOf<Name extends string>(files: Readonly<Record<Name, keyof typeof BOX>>) {
  const parts = {} as Record<Name, Part>;
  for (const name in files) {
    const file: keyof typeof BOX = files[name];
    parts[name] = { picture: artPictures[file], ...BOX[file] };
  }
  return parts;
}

import type { SkImage } from '@shopify/react-native-skia';
import { useEffect, useState } from 'react';
import { scheduleOnUI } from 'react-native-worklets';
import type { Picture } from '../look/art';
import { loadImage } from './paint';
import { type Still, stillOf } from './still';

/** A picture that the app ships, and where it stands in its figure, in the figure's own units. */
export type Part = { picture: Picture; x: number; y: number; width: number; height: number };

/** The parts of a figure, once all are loaded. The table is best one of a module. They are freed when the screen closes. */
export function useParts<Name extends string>(parts: Readonly<Record<Name, Part>>) {
  const [loaded, setLoaded] = useState<Record<Name, Still>>();
  useEffect(() => {
    let wanted = true;
    const names = Object.keys(parts) as Name[];
    const loading = Promise.all(names.map((name) => loadImage(parts[name].picture)));
    loading.then(
      (images) => wanted && setLoaded(Object.fromEntries(names.map((name, i) => [name, placed(images[i], parts[name])])) as typeof loaded),
      (error) =>
        setLoaded(() => {
          throw error; // the screen's boundary offers to try again
        }),
    );
    return () => {
      wanted = false;
      loading.then((images) => scheduleOnUI(free, images)).catch(() => {});
    };
  }, [parts]);
  return loaded;
}

const placed = (image: SkImage, { x, y, width, height }: Part) => stillOf(image, [x, y, width, height]);

function free(images: SkImage[]) {
  'worklet';
  for (const image of images) image.dispose();
}

/** Frees images in whose place a canvas has been given others: for some frames more it draws what it had. */
export const freeReplaced = (images: SkImage[]) => setTimeout(() => scheduleOnUI(free, images), 1000);

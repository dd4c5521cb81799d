import { Image } from 'expo-image';
import { artPictures } from '@/generated/pictures';
import { type Look, POTTED, pictureOf } from './pictures';

/** A plant in its pot, `size` points wide: a picture, for a page has room for few canvases. */
export const MiniPlant = ({ size, ...look }: Look & { size: number }) => (
  <Image
    source={artPictures[`potted-${pictureOf(look)}`]}
    contentFit="fill"
    aria-hidden
    style={{ width: size, height: (size * POTTED.height) / POTTED.width }}
  />
);

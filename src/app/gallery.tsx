import { Redirect } from 'expo-router';
import { onCanvas } from '@/kit/canvas/onCanvas';

// A release does not even contain the gallery.
const Gallery = __DEV__ && onCanvas(() => import('@/gallery/Gallery'));

export default function GalleryRoute() {
  return Gallery ? <Gallery /> : <Redirect href="/" />;
}

import { Redirect, useLocalSearchParams } from 'expo-router';
import { onCanvas } from '@/kit/canvas/onCanvas';
import type { GalleryProps } from '@/mini-apps/breathing/viz/Gallery';

const Gallery = __DEV__ && onCanvas(() => import('@/mini-apps/breathing/viz/Gallery'));

export default function BreathGalleryRoute() {
  const moment = useLocalSearchParams<GalleryProps>();
  return Gallery ? <Gallery {...moment} /> : <Redirect href="/" />;
}

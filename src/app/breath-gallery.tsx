import { Redirect, useLocalSearchParams } from 'expo-router';
import type { GalleryProps } from '@/mini-apps/breathing/viz/Gallery';

const Gallery = __DEV__ && require('@/mini-apps/breathing/viz/Gallery').Gallery;

export default function BreathGalleryRoute() {
  const moment = useLocalSearchParams<GalleryProps>();
  return Gallery ? <Gallery {...moment} /> : <Redirect href="/" />;
}

import { Redirect } from 'expo-router';

// A release does not even contain the gallery.
const Gallery = __DEV__ && require('@/gallery/Gallery').Gallery;

export default function GalleryRoute() {
  return Gallery ? <Gallery /> : <Redirect href="/" />;
}

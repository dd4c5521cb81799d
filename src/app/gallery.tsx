import { Redirect } from 'expo-router';

const Home = () => <Redirect href="/" />;

// A release does not even contain the gallery.
export default __DEV__ ? (require('@/kit/gallery/Gallery') as typeof import('@/kit/gallery/Gallery')).Gallery : Home;

import { Linking } from 'react-native';
import { useEvents } from '@/kit/memory/events';
import { whenLoaded } from '@/kit/memory/persisted';
import { useSettings } from '@/kit/memory/settings';
import { watchOpens } from './opens';
import { followOsReduceMotion } from './reduceMotion';

test.each([
  { when: 'the phone wants less motion', app: { reduceMotion: false }, system: true, after: true },
  { when: 'the phone wants motion again', app: { reduceMotion: true }, system: false, after: true },
  { when: 'the user chose motion', app: { reduceMotion: false, reduceMotionByUser: true }, system: true, after: false },
])('when $when, reduced motion is $after', ({ app, system, after }) => {
  useSettings.setState({ reduceMotionByUser: undefined, ...app });
  followOsReduceMotion(system);
  expect(useSettings.getState().reduceMotion).toBe(after);
});

test.each([
  { url: null, source: 'icon' },
  { url: 'ombri://play/slime?from=widget', source: 'widget' },
  { url: 'ombri://category/sleep', source: 'deeplink' },
  { url: 'exp+ombri://expo-development-client/?url=http%3A%2F%2Flocalhost', source: 'icon' },
  { url: 'http://localhost:8081/', source: 'icon' },
  { url: 'http://localhost:8081/play/slime', source: 'deeplink' },
])('an app opened by $url counts as opened by $source', async ({ url, source }) => {
  await whenLoaded(useEvents);
  useEvents.setState({ events: [] });
  jest.spyOn(Linking, 'getInitialURL').mockResolvedValue(url);
  const stop = watchOpens();
  await Promise.resolve();
  await Promise.resolve();
  expect(useEvents.getState().events.map(({ n, p }) => [n, p?.source, p?.cold])).toEqual([['app_open', source, true]]);
  stop();
});

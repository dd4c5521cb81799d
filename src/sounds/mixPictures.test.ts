import { artPictures } from '@/generated/pictures';
import { PRESET_MIXES } from '@/kit';
import { pictureOf } from './mixPictures';

const idOf = (name: string) => artPictures[`mix-${name}` as keyof typeof artPictures];

test('each preset lies on a painting of its own', () => {
  for (const { name, layers } of PRESET_MIXES)
    expect([name, pictureOf(layers)]).toEqual([name, idOf(name.toLowerCase().replaceAll(' ', '-'))]);
});

test('a mix that somebody saved lies on the painting of its loudest sound', () => {
  expect(pictureOf({ fire: 0.3, rain: 0.5 })).toBe(idOf('rainy-cabin'));
  expect(pictureOf({ 'a sound of another version': 1 })).toBe(idOf('rainy-cabin'));
});

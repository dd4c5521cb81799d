import { clouds, LAYERS, stars } from './skies';

test('each layer of clouds is the same at every opening, and reaches as high as the view climbs', () => {
  for (const [layer, { count, depth }] of LAYERS.entries()) {
    const sky = clouds(412, 915, layer);
    expect(sky).toEqual(clouds(412, 915, layer));
    expect(sky).toHaveLength(count);
    for (const { y, puffs } of sky) {
      expect(puffs.length).toBeGreaterThanOrEqual(3);
      expect(puffs.length).toBeLessThanOrEqual(5);
      expect(y).toBeGreaterThanOrEqual(-(2.4 * depth + 0.3) * 915);
      expect(y).toBeLessThanOrEqual((layer === 2 ? 0.25 : 0.62) * 915);
    }
  }
});

test('clouds stop growing on a wide screen', () => {
  const sizes = (width: number) => clouds(width, 900, 1).map(({ s }) => s);
  expect(sizes(800)).toEqual(sizes(468));
  expect(sizes(390)).not.toEqual(sizes(468));
});

test('ninety stars, most of them small', () => {
  const sky = stars(400, 1000);
  expect(sky).toHaveLength(90);
  expect(sky.filter(({ r }) => r < 1.1).length).toBeGreaterThan(45);
  for (const { y } of sky) expect(y).toBeLessThan(700);
});

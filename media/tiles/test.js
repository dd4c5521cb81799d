import assert from 'node:assert/strict';
import test from 'node:test';
import { ENTRIES } from './src/catalog.js';
import { render } from './src/render.js';
import { STILLS } from './src/stills/index.js';
import { compose } from './src/studio.js';

const finite = (value) => value.flat().every(Number.isFinite);

test('every mini-app can be set up in the studio, and no still life is left over', () => {
  for (const entry of ENTRIES) {
    const { parts } = compose(entry, STILLS[entry.id]);
    assert.ok(parts.length > 0 && parts.every(({ x, y, z, paint }) => finite([x, y, z, paint.color])), entry.id);
  }
  const ids = ENTRIES.map(({ id }) => id);
  assert.deepEqual(
    Object.keys(STILLS).filter((id) => !ids.includes(id)),
    [],
  );
});

test('the same entry always gives the same picture', () => {
  const chess = ENTRIES.find(({ id }) => id === 'chess');
  const picture = () => render(compose(chess, STILLS.chess), 32);
  assert.deepEqual(picture(), picture());
});

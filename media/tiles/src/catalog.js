// The mini-apps as the app's own lists write them down: every entry has an id, an icon, two colours and a category.
import { fileURLToPath } from 'node:url';
import { buildSync } from 'esbuild';

const lists = fileURLToPath(new URL('../../../src/catalog/lists/index.ts', import.meta.url));

// The screens that the lists load later on are left out.
const { outputFiles } = buildSync({ entryPoints: [lists], bundle: true, write: false, format: 'esm', external: ['@/*'] });
const { LISTS } = await import(`data:text/javascript;base64,${Buffer.from(outputFiles[0].contents).toString('base64')}`);

/** A picture would stand twice: this one is shown with the picture of another. */
const BORROWS = new Set(['breathe']);

export const ENTRIES = LISTS.filter(({ id }) => !BORROWS.has(id));

import type { Files } from './files.types';

const PREFIX = 'file:';
const pathsBelow = (folder: string) => Object.keys(localStorage).filter((key) => key.startsWith(`${PREFIX + folder}/`));

/** localStorage: like files on a phone, and unlike IndexedDB, it answers at once. It holds five million characters: only small files go here. */
export const files: Files = {
  documents: '/documents',
  exists: (path) => localStorage.getItem(PREFIX + path) !== null || pathsBelow(path).length > 0,
  read(path) {
    const text = localStorage.getItem(PREFIX + path);
    if (text === null) throw new Error(`There is no file ${path}`);
    return text;
  },
  write: (path, text) => localStorage.setItem(PREFIX + path, text),
  append: (path, text) => localStorage.setItem(PREFIX + path, (localStorage.getItem(PREFIX + path) ?? '') + text),
  move(from, to) {
    const text = files.read(from);
    localStorage.removeItem(PREFIX + from); // first: there may be no room for both
    files.write(to, text);
  },
  remove(path) {
    for (const key of [PREFIX + path, ...pathsBelow(path)]) localStorage.removeItem(key);
  },
  makeFolder: (path) => localStorage.setItem(`${PREFIX + path}/`, ''),
  writePicture: (path, base64) => files.write(path, base64),
  address: (path) => `data:image/jpeg;base64,${files.read(path)}`,
};

/*
 * Works on files through the synchronous calls of expo-file-system. Callers pass plain paths, and
 * each is turned into a file URI before the library sees it.
 */
import { Directory, File, Paths } from 'expo-file-system';
import type { Files } from './files.types';

const address = (path: string) => `file://${path.split('/').map(encodeURIComponent).join('/')}`;
const fileAt = (path: string) => new File(address(path));

export const files: Files = {
  documents: decodeURIComponent(Paths.document.uri.replace(/^file:\/\//, '').replace(/\/$/, '')),
  exists: (path) => Paths.info(address(path)).exists,
  read: (path) => fileAt(path).textSync(),
  write(path, text) {
    // A disk that fills up in the middle would leave nothing of the old file either.
    const next = fileAt(`${path}.new`);
    next.write(text);
    // Reached only when the whole text is written; if that throws, the old file is untouched.
    next.moveSync(fileAt(path), { overwrite: true });
  },
  append: (path, text) => fileAt(path).write(text, { append: true }),
  move: (from, to) => fileAt(from).moveSync(fileAt(to), { overwrite: true }),
  remove(path) {
    // Where nothing exists, remove does nothing, so callers need not check first.
    const { exists, isDirectory } = Paths.info(address(path));
    if (exists) (isDirectory ? new Directory(address(path)) : fileAt(path)).delete();
  },
  makeFolder: (path) => new Directory(address(path)).create({ intermediates: true, idempotent: true }),
  writePicture: (path, base64) => fileAt(path).write(base64, { encoding: 'base64' }),
  address,
};

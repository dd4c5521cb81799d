/**
 * Small files in the app's own documents folder, read and written at once.
 * Paths are plain and absolute: native code on the other side uses the same ones.
 */
export type Files = {
  /** The documents folder. */
  documents: string;
  exists(path: string): boolean;
  read(path: string): string;
  write(path: string, text: string): void;
  append(path: string, text: string): void;
  /** Takes the place of a file that is already there. */
  move(from: string, to: string): void;
  /** Removes a file, or a folder with all that is in it. */
  remove(path: string): void;
  /** Makes a folder, with the folders above it, unless it is there. */
  makeFolder(path: string): void;
  writePicture(path: string, base64: string): void;
  /** Where a picture view finds the file. */
  address(path: string): string;
};

import { files } from '@/platform/files';

/** The folder through which the app and the game engine hand each other files. */
export const INBOX = `${files.documents}/godot-inbox`;

export const inInbox = (name: string) => `${INBOX}/${name}`;

export function writeToInbox(name: string, text: string) {
  files.makeFolder(INBOX);
  files.write(inInbox(name), text);
}

/** Removes all that app and engine have left here, and tells the engine to forget the rest. */
export function resetGodotData() {
  files.remove(INBOX);
  writeToInbox('reset', '1');
}

import type { Share } from './share.types';

/** A browser on a computer has no share sheet for files: they are downloaded. */
function download(address: string, name: string) {
  const link = document.createElement('a');
  link.href = address;
  link.download = name;
  link.click();
}

export const { shareView, shareFile }: Share = {
  async shareView(view, title) {
    try {
      const { captureRef } = await import('react-native-view-shot'); // heavy, and needed by few
      download(await captureRef(view, { format: 'png', result: 'data-uri' }), `${title}.png`);
      return true;
    } catch {
      return false;
    }
  },
  async shareFile({ name, type, text }) {
    const address = URL.createObjectURL(new Blob([text], { type }));
    download(address, name);
    setTimeout(() => URL.revokeObjectURL(address), 60_000);
    return true;
  },
};

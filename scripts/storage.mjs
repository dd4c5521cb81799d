/**
 * Runs in a page: writes [key, text] pairs into the database that src/platform/storage.web.ts reads.
 * @param {(readonly [string, string])[]} entries
 * @returns {Promise<void>}
 */
export function fillStorage(entries) {
  return new Promise((done, fail) => {
    const opening = indexedDB.open('keyval-store');
    opening.onupgradeneeded = () => opening.result.createObjectStore('keyval');
    opening.onerror = () => fail(opening.error);
    opening.onsuccess = () => {
      const change = opening.result.transaction('keyval', 'readwrite');
      for (const [key, value] of entries) change.objectStore('keyval').put(value, key);
      change.oncomplete = () => {
        opening.result.close();
        done();
      };
      change.onerror = () => fail(change.error);
    };
  });
}

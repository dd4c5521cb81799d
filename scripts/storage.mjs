/**
 * Stores values, by key, for a page that has not opened the app yet.
 * @param {import('@playwright/test').Page} page
 * @param {Record<string, unknown>} stored
 * @param {string} [server] needed unless the page has a base address
 */
export async function fillStorage(page, stored, server = '') {
  await page.route('**/empty', (route) => route.fulfill({ contentType: 'text/html', body: '<title>empty</title>' }));
  await page.goto(`${server}/empty`);
  await page.evaluate(
    write,
    Object.entries(stored).map(([key, value]) => /** @type {const} */ ([key, JSON.stringify(value)])),
  );
}

/**
 * Runs in the page: writes [key, text] pairs into the database that src/platform/storage.web.ts reads.
 * @param {(readonly [string, string])[]} entries
 * @returns {Promise<void>}
 */
function write(entries) {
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

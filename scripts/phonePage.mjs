/*
 * Starts Chromium and prepares a phone-like page for the app, with the given theme, size, font
 * scale, clock and stored data. All of that is set up before the page is handed over, so the
 * caller does the opening and can read the gathered errors afterwards.
 */
import { chromium } from '@playwright/test';
import { findChromium } from './chromium.mjs';
import { server } from './server.mjs';
import { fillStorage } from './storage.mjs';

export const launchBrowser = () =>
  chromium.launch({
    executablePath: findChromium(),
    args: ['--enable-unsafe-swiftshader', '--autoplay-policy=no-user-gesture-required', '--disable-background-networking'],
  });

/** A page of phone size that has not opened the app yet; its errors gather in `errors`. */
export async function newPhonePage(browser, { theme, size = '412x915', scale = 1, font, at, reduced = false, stored = {} }) {
  // '412x915' becomes 412 and 915.
  const [width, height] = size.split('x').map(Number);
  const context = await browser.newContext({
    viewport: { width, height },
    deviceScaleFactor: Number(scale),
    hasTouch: true,
    isMobile: true,
    colorScheme: theme === 'light' ? 'light' : 'dark',
    locale: 'en-GB',
    timezoneId: 'Europe/Berlin',
    reducedMotion: reduced ? 'reduce' : 'no-preference',
  });
  const page = await context.newPage();
  const errors = [];
  page.on('console', (message) => message.type() === 'error' && errors.push(message.text()));
  page.on('pageerror', (error) => errors.push(String(error.stack ?? error)));
  page.on('response', async (response) => {
    if (response.status() < 400) return;
    // A body that can't be read leaves the status and the address to speak for themselves.
    const text = await response.text().catch(() => '');
    errors.push(`${response.status()} ${response.url().slice(0, 120)}\n${text.slice(0, 1500)}`);
  });
  // What is looked at must not start anew when somebody saves a file.
  await page.routeWebSocket(/\/hot$/, () => {});
  await fillStorage(page, stored, server);
  // An init script runs before the page's own scripts, so the scale is there when they first ask.
  if (font) await page.addInitScript(`globalThis.ombriFontScale = ${Number(font)}`);
  if (at) await page.clock.install({ time: at });
  return { page, errors };
}

/**
 * Turns a step's name and its text value into input on a Playwright page, parsing numbers and
 * labels on the way. A step that cannot be done rejects, while an unknown name gives false and
 * leaves the page alone.
 */
export const STEPS = `  --tap "label"            --hold "label"              --tapat 200,400 or 200,400,3000 (ms)
  --type "label=text"      --key Escape                --drag 50,400,300,400
  --scroll 600             --wait 500 (ms)`;

/** Does on a page what a user would do; false if there is no step of that name. */
export async function doStep(page, name, value) {
  const labelled = (label) =>
    page
      .getByLabel(label)
      .or(page.getByText(label, { exact: true }))
      .locator('visible=true')
      .first();
  if (name === 'tap') await labelled(value).click({ timeout: 5_000 });
  else if (name === 'hold') await labelled(value).click({ delay: 700, timeout: 5_000 });
  else if (name === 'tapat') {
    // Without a third number `delay` is undefined, and the button is released at once.
    const [x, y, delay] = value.split(',').map(Number);
    await page.mouse.click(x, y, { delay });
  } else if (name === 'type') await labelled(value.split('=')[0]).fill(value.slice(value.indexOf('=') + 1));
  else if (name === 'key') await page.keyboard.press(value);
  else if (name === 'scroll') {
    const { width, height } = page.viewportSize();
    // The wheel turns whatever lies under the mouse, hence the middle of the page first.
    await page.mouse.move(width / 2, height / 2);
    await page.mouse.wheel(0, Number(value));
  } else if (name === 'drag') {
    const [x1, y1, x2, y2] = value.split(',').map(Number);
    await page.mouse.move(x1, y1);
    await page.mouse.down();
    // Moves in 20 parts, so that the page sees a drag and not one jump.
    await page.mouse.move(x2, y2, { steps: 20 });
    await page.mouse.up();
  } else if (name === 'wait') await pause(Number(value));
  else return false;
  return true;
}

export const pause = (ms) => new Promise((done) => setTimeout(done, ms));

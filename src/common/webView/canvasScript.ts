/**
 * For a page that has loaded on white. One that follows the phone's dark look has white letters, and may
 * leave the colour behind them to the browser, as plain text and JSON do: it gets the browser's. A page
 * for which that is white stays as it is.
 */
export const CANVAS_JS = `(() => {
  const { documentElement: page, body } = document;
  const isClear = (part) => {
    const { backgroundColor, backgroundImage } = getComputedStyle(part);
    return backgroundColor === "rgba(0, 0, 0, 0)" && backgroundImage === "none";
  };
  if (!page.style || !isClear(page) || (body && !isClear(body))) return;
  page.style.backgroundColor = "Canvas";
  if (getComputedStyle(page).backgroundColor === "rgb(255, 255, 255)") page.style.backgroundColor = "";
})();
true;`;

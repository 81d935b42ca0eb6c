/**
 * Scripts that the app puts into the desktop's page. They run on phones as well as in a browser, and
 * reach the app through the web view's `ReactNativeWebView`. The page's own names are its format.
 */

/**
 * Runs before the page's own scripts. What the page posts to its window about the connection goes to
 * the app as well, and so does the first picture: that is a canvas with a size of its own, since one
 * that nobody has touched measures 300 by 150.
 */
export const LIVE_BRIDGE_JS = `(function () {
  if (window.__wbLiveBridge) return;
  window.__wbLiveBridge = true;
  function tell(message) {
    try {
      window.ReactNativeWebView.postMessage(JSON.stringify(message));
    } catch (error) {}
  }
  var post = window.postMessage;
  window.postMessage = function (data) {
    if (data && typeof data === "object" && (data.wb === "desktop" || typeof data.action === "string")) {
      tell(data);
    }
    try {
      return post.apply(window, arguments);
    } catch (error) {}
  };
  var looks = 0;
  var timer = setInterval(function () {
    looks += 1;
    var drawn = Array.prototype.some.call(document.getElementsByTagName("canvas"), function (canvas) {
      var untouched = canvas.width === 300 && canvas.height === 150;
      return canvas.width >= 64 && canvas.height >= 64 && !untouched;
    });
    if (drawn) tell({ wb: "live", state: "frame" });
    if (drawn || looks === 120) clearInterval(timer);
  }, 500);
})();
true;`;

const keyboardScript = (isOpen: boolean) => `(function () {
  var target =
    document.getElementById("noVNC_keyboardinput") ||
    document.querySelector("textarea, input") ||
    document.querySelector("canvas");
  if (!target) return;
  var closes = ${isOpen} && document.activeElement === target;
  target.blur();
  if (!closes) target.focus();
})();
true;`;

/**
 * Puts the focus where the page takes text, so that the phone's keyboard opens. After Android's Back has
 * closed that, the field still has the focus, and only one that gets it anew opens it again.
 */
export const LIVE_KEYBOARD_JS = keyboardScript(false);

/** Takes the focus away, which closes the keyboard; puts it there if the keyboard is open for another field. */
export const LIVE_KEYBOARD_CLOSE_JS = keyboardScript(true);

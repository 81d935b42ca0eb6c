/** Rows that come into view get their heights by and by. */
const SETTLING_MS = 400;

/**
 * Keeps a pressed element where it is while more or less is shown beneath it. The list would hold on
 * to its newest end instead and push the element up, out of sight when much is opened. It only goes
 * up as far as it takes to show what it opened.
 */
export function holdPressed(list: HTMLElement, onMove: () => void): () => void {
  let frame = 0;
  const release = () => cancelAnimationFrame(frame);

  const onClick = ({ target }: MouseEvent) => {
    const pressed = target instanceof Element && target.closest("[aria-expanded]");
    if (!pressed) return;
    release();
    const { top, bottom } = pressed.getBoundingClientRect();
    const { scrollHeight } = list;
    const until = performance.now() + SETTLING_MS;
    const hold = () => {
      const view = list.getBoundingClientRect();
      const hidden = bottom + list.scrollHeight - scrollHeight - view.bottom;
      const rise = Math.min(Math.max(0, hidden), Math.max(0, top - view.top));
      const strayed = pressed.getBoundingClientRect().top - (top - rise);
      if (pressed.isConnected && Math.abs(strayed) >= 1) {
        onMove();
        // The list is upside down.
        list.scrollTop -= strayed;
      }
      if (performance.now() < until) frame = requestAnimationFrame(hold);
    };
    frame = requestAnimationFrame(hold);
  };

  list.addEventListener("click", onClick, true);
  list.addEventListener("wheel", release, { capture: true, passive: true });
  list.addEventListener("touchmove", release, { passive: true });
  return () => {
    release();
    list.removeEventListener("click", onClick, true);
    list.removeEventListener("wheel", release, { capture: true });
    list.removeEventListener("touchmove", release);
  };
}

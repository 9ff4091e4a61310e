/**
 * Who isn't signed in and opens the bare address ends on the welcome screen: starting there saves the browser a detour.
 * Anybody else would see it for a moment.
 */
const isKnown = localStorage.getItem('quenmara.profile') !== null;
if (location.pathname === '/' && !isKnown)
  history.replaceState(history.state, '', `/landing${location.search}${location.hash}`);

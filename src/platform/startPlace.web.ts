/** Whoever opens the bare address ends on the welcome screen: starting there saves the browser a detour. */
if (location.pathname === '/') history.replaceState(history.state, '', `/landing${location.search}${location.hash}`);

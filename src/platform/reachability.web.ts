import type * as native from './reachability';

export const followReachability: typeof native.followReachability = (tell) => {
  if (!globalThis.addEventListener) return undefined;
  const follow = () => tell(navigator.onLine);
  addEventListener('online', follow);
  addEventListener('offline', follow);
  follow();
  return () => {
    removeEventListener('online', follow);
    removeEventListener('offline', follow);
  };
};

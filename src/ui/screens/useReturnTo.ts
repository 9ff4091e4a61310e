import { router, useNavigationContainerRef } from 'expo-router';

interface Routes {
  routes: { name: string; state?: Partial<Routes> }[];
}

const holds = ({ routes = [] }: Partial<Routes> = {}, name: string): boolean =>
  routes.some((route) => route.name === name || holds(route.state, name));

/** Back to a screen that is still open beneath, with all that it holds; opens it where there is none. */
export function useReturnTo(name: 'care-station' | 'mfa-setup'): () => void {
  const { getRootState } = useNavigationContainerRef();
  return () => (holds(getRootState(), name) ? router.dismissTo(`/${name}`) : router.push(`/${name}`));
}

import { Redirect } from 'expo-router';

/** An address that there isn't, as in an outdated link, leads to where everybody starts. */
export default function NotFound() {
  return <Redirect href="/" />;
}

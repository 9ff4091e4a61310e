import { useRoute } from 'expo-router';

import { fieldsOf, type Loose } from '@/core/base/readers';

/**
 * What the screen was opened with, decoded once: the router's own hook decodes a second time, and "100%25" would read
 * "100%". A parameter given more than once is a list.
 */
export const useRouteParams = (): Loose => fieldsOf(useRoute().params);

import { laboratoryApi } from '@/core/api/endpoints/laboratory';
import { fieldsOf } from '@/core/base/readers';
import { countOf } from '@/core/rules/answers';
import type { SmallButton } from '@/ui/lists/SmallButtons';
import { useAction } from '@/ui/sending/useAction';

/** The administrator's button that fills the laboratory's catalogue with the country's usual tests. */
export function useSeedCatalog(labId: string): SmallButton {
  const { run, busy } = useAction();
  const seed = () =>
    run('seed', async () => fieldsOf(await laboratoryApi.seedNigeriaCatalog(labId)), {
      ok: ({ catalogAdded, panelsAdded }) => `Seeded ${countOf(catalogAdded)} tests & ${countOf(panelsAdded)} panels`,
      fail: 'Could not seed Nigeria catalog',
    });
  return { label: 'Seed Nigeria Catalog', onPress: seed, loading: busy() };
}

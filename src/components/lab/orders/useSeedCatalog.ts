import { laboratoryApi } from '@/core/api/endpoints/laboratory';
import { fieldsOf } from '@/core/base/readers';
import { round2 } from '@/core/rules/numbers';
import type { SmallButton } from '@/ui/SmallButtons';
import { useAction } from '@/ui/useAction';

/** The administrator's button that fills the laboratory's catalogue with the country's usual tests. */
export function useSeedCatalog(labId: string): SmallButton {
  const { run, busy } = useAction();
  const seed = () =>
    run('seed', async () => fieldsOf(await laboratoryApi.seedNigeriaCatalog(labId)), {
      ok: ({ catalogAdded, panelsAdded }) => `Seeded ${round2(catalogAdded)} tests & ${round2(panelsAdded)} panels`,
      fail: 'Could not seed Nigeria catalog',
    });
  return { label: 'Seed Nigeria Catalog', onPress: seed, loading: busy() };
}

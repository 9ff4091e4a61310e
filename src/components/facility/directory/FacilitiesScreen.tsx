import { router } from 'expo-router';
import { useState } from 'react';

import { HeaderActions } from '@/components/shell/header/HeaderActions';
import { adminApi } from '@/core/api/endpoints/platformAdmin';
import { usePoll } from '@/core/data/usePoll';
import { rowsOf, wordOf } from '@/core/rules/answers';
import { matchesSearch, titleCase } from '@/core/rules/words';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { SearchBar } from '@/ui/fields/SearchBar';
import { PairedList } from '@/ui/lists/PairedList';
import { Row } from '@/ui/Row';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';

import { readFacility } from '../settings/facilitySettings';

const MOST_READ = 100;
const MOST_SHOWN = 50;

const MORE = `Not all facilities are shown: the first ${MOST_READ} can be searched here, the others on the web dashboard.`;

const loadFacilities = async () =>
  rowsOf((await adminApi.facilities({ limit: MOST_READ })).data, (row, place) => ({
    ...readFacility(row),
    id: wordOf(row.facilityId, row.id, place),
  }));

/** The platform's facilities, for its own administrators. */
export function FacilitiesScreen() {
  const facilities = usePoll(loadFacilities, { interval: 120_000 });
  const [search, setSearch] = useState('');
  const found = facilities.data?.filter(({ name, type }) => matchesSearch(search, name, type)) ?? [];
  const hasMore = facilities.data?.length === MOST_READ;
  return (
    <PairedList
      title="Facilities"
      subtitle="Directory · read-only"
      headerRight={<HeaderActions />}
      ListHeaderComponent={
        <Stack bottom="md">
          <SearchBar placeholder="Search facilities" value={search} onChangeText={setSearch} />
          <Caption text={(hasMore || found.length > MOST_SHOWN) && MORE} />
        </Stack>
      }
      data={found.slice(0, MOST_SHOWN)}
      state={{
        of: facilities,
        skeletons: 5,
        whenStale: 'nothing',
        empty: {
          emoji: '🏥',
          title: 'No facilities',
          description: !search
            ? 'No facilities to show.'
            : hasMore
              ? 'None of the facilities shown here matches your search.'
              : 'No facilities match your search.',
        },
      }}
      keyExtractor={({ id }) => id}
      renderItem={({ item: { id, name, type, status } }) => {
        const title = name || 'Unnamed facility';
        return (
          <Card onPress={() => router.push({ pathname: '/facility/[id]', params: { id, name: title } })}>
            <Row gap="md">
              <Text variant="title" aria-hidden>
                🏥
              </Text>
              <Stack grow>
                <CardHead title={title} caption={titleCase(type)}>
                  {!!status && <StatusBadge status={status} />}
                </CardHead>
              </Stack>
            </Row>
          </Card>
        );
      }}
    />
  );
}

import { dots, inWords } from '@/core/rules/words';
import { Caption } from '@/ui/Caption';
import { haptic } from '@/ui/haptic';
import { ListRow } from '@/ui/lists/ListRow';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';

import { type NetworkFacility, useNetworkFacilities } from './network';

interface PartnerListProps {
  type: string;
  wanted: string;
  chosen: NetworkFacility | null;
  onChoose: (partner: NetworkFacility | null) => void;
}

export function PartnerList({ type, wanted, chosen, onChoose }: PartnerListProps) {
  const { facilities, isSearching } = useNetworkFacilities(type, wanted, 15);
  const hits = facilities.slice(0, 5);
  const isChosen = ({ facilityId }: NetworkFacility) => facilityId === chosen?.facilityId;
  // The referral goes to the chosen partner whatever is searched for since: so it stays in sight.
  const shown = chosen && !hits.some(isChosen) ? [chosen, ...hits] : hits;

  const toggle = (partner: NetworkFacility) => {
    haptic.select();
    onChoose(isChosen(partner) ? null : partner);
  };

  return (
    <Stack gap="none">
      {shown.map((partner) => (
        <ListRow
          key={partner.facilityId}
          title={partner.name}
          subtitle={dots(inWords(partner.type ?? ''), partner.city, partner.state) || 'Verified partner'}
          right={
            <Text variant="label" tone={isChosen(partner) ? 'success' : 'primary'}>
              {isChosen(partner) ? '✓ Selected' : 'Select'}
            </Text>
          }
          divider
          onPress={() => toggle(partner)}
        />
      ))}
      {(isSearching || !shown.length) && (
        <Caption
          aria-live="polite"
          text={
            isSearching
              ? 'Searching partner network…'
              : 'Leave unselected to broadcast as an open referral on the Quenmara Network.'
          }
        />
      )}
    </Stack>
  );
}

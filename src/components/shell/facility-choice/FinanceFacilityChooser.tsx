import { facilityWalletDirectoryApi } from '@/core/api/endpoints/facilityWallet';
import { platformFacilityDirectoryApi } from '@/core/api/endpoints/platformFacilities';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { SmallButtons } from '@/ui/lists/SmallButtons';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';

import { MOST_CHOICES, nameOf, toFacilityChoices, walletRowsToChoices, type FacilityChoice } from './facilityChoices';
import { FacilityChooser } from './FacilityChooser';
import type { FinanceCaps } from './financeCaps';
import { useFinanceFacility } from './useFinanceFacility';

const SOURCES = {
  directory: async () =>
    toFacilityChoices(await platformFacilityDirectoryApi.list({ status: 'active', limit: MOST_CHOICES })),
  wallets: async () => walletRowsToChoices(await facilityWalletDirectoryApi.list()),
};

/** Stands in for a money screen until central staff have chosen whose money it shows. */
export function FinanceFacilityChooser({ caps }: { caps: FinanceCaps }) {
  const { fund, chooserSource = 'directory' } = caps;
  const choose = useFinanceFacility((facility) => facility.choose);
  return (
    <FacilityChooser
      key={chooserSource}
      title="Choose a facility"
      description={
        fund
          ? 'Pick the facility whose wallet you want to manage.'
          : 'Pick the facility whose wallet and payouts you want to see. This view is read-only.'
      }
      noun="facility"
      loadChoices={SOURCES[chooserSource]}
      onChosen={async (choice) => choose(choice)}
    />
  );
}

/** Says whose money a screen shows, and lets central staff go on to another facility. */
export function ChosenFacilityBanner({ choice }: { choice?: FacilityChoice }) {
  const clear = useFinanceFacility((facility) => facility.clear);
  if (!choice) return undefined;
  return (
    <Stack bottom="md">
      <Card gap="sm">
        <Stack gap="none">
          <Caption text="Viewing" />
          <Text variant="bodyMedium">{nameOf(choice)}</Text>
        </Stack>
        <SmallButtons variant="outline" buttons={[{ label: 'Choose another facility', onPress: clear }]} />
      </Card>
    </Stack>
  );
}

import { useState } from 'react';

import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { FormSheet } from '@/ui/sheets/FormSheet';
import { Sheet } from '@/ui/sheets/Sheet';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';

import { BigCode } from '../handoff/BigCode';
import { createStation, NOT_ADDED, type NewStation } from './stations';

/** A station for another device, which enrols with the code that is shown here. */
export function AddStation({ refresh }: { refresh: () => Promise<void> }) {
  const [isAdding, setAdding] = useState(false);
  const [created, setCreated] = useState<NewStation>();
  const dropCode = () => setCreated(undefined);
  return (
    <>
      <Button label="Add a station" variant="outline" onPress={() => setAdding(true)} />
      <FormSheet
        visible={isAdding}
        onClose={() => setAdding(false)}
        title="Add a Care Station"
        thing="new station"
        fields={[{ name: 'name', label: 'Station name', placeholder: 'Triage bay 1' }]}
        check={({ name }) => name.trim().length < 2 && 'Give the station a name, for example "Triage bay 1"'}
        // Given once: also to who has closed the form meanwhile, or opened it again.
        send={async ({ name }) => {
          setCreated(await createStation(name.trim()));
          setAdding(false);
        }}
        submit="Create station"
        fail={NOT_ADDED}
        buzz="success"
        refresh={refresh}
      />
      {created && (
        <Sheet visible onClose={dropCode} title="Enrollment code">
          <Stack>
            <Text muted>
              {`On the device for "${created.name}", open Quenmara Pro, go to Care Station and choose "Enter an enrollment code".`}
            </Text>
            <BigCode code={created.enrollmentCode} />
            <Caption text="This code works once and expires in 15 minutes. It will not be shown again." center />
            <Button label="Done" size="lg" onPress={dropCode} />
          </Stack>
        </Sheet>
      )}
    </>
  );
}

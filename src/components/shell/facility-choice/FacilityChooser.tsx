import { useState } from 'react';

import { useLoad } from '@/core/data/useLoad';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Input } from '@/ui/fields/Input';
import { SearchBar } from '@/ui/fields/SearchBar';
import { ListState } from '@/ui/lists/ListState';
import { PressScale } from '@/ui/PressScale';
import { Row } from '@/ui/Row';
import { useAction } from '@/ui/sending/useAction';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';

import { contextReasonProblem, filterChoices, MOST_CHOICES, nameOf, type FacilityChoice } from './facilityChoices';

export interface FacilityChooserProps {
  title: string;
  description: string;
  /** What is chosen: "facility", "laboratory". */
  noun: string;
  loadChoices: () => Promise<FacilityChoice[]>;
  /** The person writes down why they need the records. */
  requireReason?: boolean;
  /** Opens the facility; the caller then shows it in the chooser's place. */
  onChosen: (choice: FacilityChoice, reason?: string) => Promise<unknown>;
}

/** Lets staff without a facility of their own pick the one to work on. */
export function FacilityChooser(props: FacilityChooserProps) {
  const { title, description, noun, loadChoices, requireReason = false, onChosen } = props;
  const choices = useLoad(noun, loadChoices, { on: 'open', fail: `Could not load the list of ${noun} options.` });
  const { run, busy } = useAction({ exclusive: true });
  const [query, setQuery] = useState('');
  const [picked, setPicked] = useState<FacilityChoice>();
  const [reason, setReason] = useState('');
  const [problem, setProblem] = useState<string>();

  const open = (choice: FacilityChoice) => {
    setProblem(undefined);
    void run(choice.facilityId, () => onChosen(choice, requireReason ? reason.trim() : undefined), {
      check: () => requireReason && contextReasonProblem(reason),
      fail: `Could not open that ${noun}. Try again.`,
      say: setProblem,
    });
  };
  const goBack = () => {
    setPicked(undefined);
    setProblem(undefined);
  };
  const trouble = <Caption role="alert" tone="danger" text={problem} />;

  if (picked) {
    return (
      <Card gap="md">
        <Text variant="bodyMedium">{nameOf(picked)}</Text>
        <Caption text={`Opening this ${noun} is recorded in the audit log and lasts for one shift.`} />
        <Input
          label="Reason"
          placeholder={`Why do you need this ${noun}'s records?`}
          multiline
          value={reason}
          onChangeText={setReason}
        />
        {trouble}
        <Row wrap>
          <Button label={`Open ${noun}`} fullWidth={false} loading={busy()} onPress={() => open(picked)} />
          <Button label="Back" variant="ghost" fullWidth={false} disabled={busy()} onPress={goBack} />
        </Row>
      </Card>
    );
  }

  const found = filterChoices(choices.data ?? [], query);
  const hasMore = choices.data?.length === MOST_CHOICES;
  return (
    <Stack>
      <Stack gap="none">
        <Text variant="heading" role="heading" aria-level={2}>
          {title}
        </Text>
        <Caption text={description} />
      </Stack>
      <ListState
        of={choices}
        isEmpty={!choices.data?.length}
        empty={{
          emoji: '🏥',
          title: `No ${noun} to choose`,
          description: `There is no active ${noun} on the platform yet.`,
        }}
        skeletons={3}
      >
        <SearchBar value={query} onChangeText={setQuery} />
        {found.length === 0 && <Caption text={`Nothing matches “${query.trim()}”.`} />}
        <Caption
          text={
            hasMore &&
            `Not every ${noun} is listed: the first ${MOST_CHOICES} can be searched here, the others on the web dashboard.`
          }
        />
        {found.map((choice) => (
          <FacilityRow
            key={choice.facilityId}
            choice={choice}
            disabled={busy()}
            onPress={() => (requireReason ? setPicked(choice) : open(choice))}
          />
        ))}
        {trouble}
      </ListState>
    </Stack>
  );
}

function FacilityRow({ choice, ...press }: { choice: FacilityChoice; disabled: boolean; onPress: () => void }) {
  const { name = 'Unnamed facility', facilityId, detail = facilityId } = choice;
  return (
    <PressScale aria-label={`Open ${nameOf(choice)}`} accessibilityHint={detail} {...press}>
      <Card sunken padding={12} radius={12}>
        <Row>
          <Stack gap="none" grow>
            <Text variant="bodyMedium">{name}</Text>
            <Caption text={detail} />
          </Stack>
          <Text tone="primary">›</Text>
        </Row>
      </Card>
    </PressScale>
  );
}

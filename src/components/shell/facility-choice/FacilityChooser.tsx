import { useState } from 'react';
import { View } from 'react-native';

import { useLoad } from '@/core/data/useLoad';
import { Stack } from '@/ui/Stack';
import { Row } from '@/ui/Row';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Input } from '@/ui/Input';
import { ListRow } from '@/ui/ListRow';
import { ListState } from '@/ui/ListState';
import { PressScale } from '@/ui/PressScale';
import { SearchBar } from '@/ui/SearchBar';
import { Text } from '@/ui/Text';
import { useTheme } from '@/ui/theme';
import { useAction } from '@/ui/useAction';

import { contextReasonProblem, filterChoices, nameOf, type FacilityChoice } from './facilityChoices';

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
  const { color } = useTheme();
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
  const trouble = !!problem && (
    <Text variant="caption" role="alert" tone="danger">
      {problem}
    </Text>
  );

  if (picked) {
    return (
      <Card gap="md">
        <Text variant="bodyMedium">{nameOf(picked)}</Text>
        <Text variant="caption" muted>
          Opening this {noun} is recorded in the audit log and lasts for one shift.
        </Text>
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
  return (
    <Stack>
      <View>
        <Text variant="heading">{title}</Text>
        <Caption text={description} />
      </View>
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
        {found.length === 0 && (
          <Text variant="caption" muted>
            Nothing matches “{query.trim()}”.
          </Text>
        )}
        {found.map((choice) => (
          <PressScale
            key={choice.facilityId}
            aria-label={`Open ${nameOf(choice)}`}
            disabled={busy()}
            onPress={() => (requireReason ? setPicked(choice) : open(choice))}
            style={{ backgroundColor: color.surfaceAlt, borderRadius: 12, paddingHorizontal: 14 }}
          >
            <ListRow
              title={choice.name ?? 'Unnamed facility'}
              subtitle={choice.detail ?? choice.facilityId}
              right={
                <Text aria-hidden tone="primary" style={{ fontSize: 18 }}>
                  ›
                </Text>
              }
            />
          </PressScale>
        ))}
        {trouble}
      </ListState>
    </Stack>
  );
}

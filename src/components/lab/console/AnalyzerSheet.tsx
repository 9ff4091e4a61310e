/*
 * Shows the analyzer runs that match no order and the sync conflicts that are still open, in one
 * sheet. All state and actions come from the desk passed in: the sheet only displays its lists and
 * calls claim, resolve, reload and close. A run is claimed by typing an order id once and pressing
 * the button on the run's card.
 */
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Input } from '@/ui/fields/Input';
import { Rows } from '@/ui/lists/Rows';
import { Notice } from '@/ui/Notice';
import { Section } from '@/ui/Section';
import { Sheet } from '@/ui/sheets/Sheet';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';

import { useLabRole } from '../orders/useLabRole';
import type { AnalyzerDesk } from './useAnalyzerDesk';

/**
 * The typed order id lives in the desk, and claim receives only the run's id. So the one field
 * serves every run, and whatever it holds at the press is the target.
 */
export function AnalyzerSheet({ desk }: { desk: AnalyzerDesk }) {
  // Others see the conflicts too, but get a note in place of the button that resolves them.
  const { isAdmin } = useLabRole();
  // A list that wasn't read is undefined, which is not the same as empty. Its heading then shows a
  // dash instead of 0, and the "none" text stays away, so a failed reading is never presented as a
  // clear desk.
  const { runs, conflicts, hasFailed, claim, resolve, busy } = desk;
  // The failure notice stands beside the lists instead of replacing them, so whatever was read can
  // still be worked on. An entry without an id stays visible, keyed by its place, with its button
  // disabled.
  return (
    <Sheet visible={desk.isOpen} onClose={desk.close} title="Analyzer Runs & Sync Conflicts">
      <Stack gap="lg">
        {hasFailed && (
          <Notice
            tone="danger"
            text="Runs and conflicts could not all be read"
            button={{ label: 'Try again', onPress: () => void desk.reload() }}
          />
        )}
        <Section title={`Unmatched Analyzer Runs (${runs?.length ?? '—'})`}>
          {runs?.length === 0 && <Text muted>No unmatched LIS analyzer runs.</Text>}
          {!!runs?.length && (
            <Input
              label="Target Order ID to claim run"
              placeholder="Enter Lab Order ID"
              autoCapitalize="none"
              value={desk.target}
              onChangeText={desk.setTarget}
            />
          )}
          <Rows>
            {runs?.map(({ id, instrument, barcode, analytes }, place) => (
              <Card key={id || place} title={`${instrument} · Barcode: ${barcode}`} elevation="none">
                <Caption text={`${analytes} analyte(s) waiting claim`} />
                <Button label="Claim to Order" size="sm" disabled={!id} loading={busy(id)} onPress={() => claim(id)} />
              </Card>
            ))}
          </Rows>
        </Section>
        <Section title={`Offline Sync Conflicts (${conflicts?.length ?? '—'})`}>
          {conflicts?.length === 0 && <Text muted>Zero unresolved offline sync conflicts.</Text>}
          <Rows>
            {conflicts?.map(({ id, subject, summary }, place) => (
              <Card key={id || place} title={`Conflict: ${subject}`} elevation="none">
                {!!summary && <Text variant="caption">{summary}</Text>}
                {isAdmin ? (
                  <Button
                    label="Mark Resolved"
                    variant="outline"
                    size="sm"
                    disabled={!id}
                    loading={busy(id)}
                    onPress={() => resolve(id)}
                  />
                ) : (
                  <Caption text="Requires Lab Admin sign-off" />
                )}
              </Card>
            ))}
          </Rows>
        </Section>
        <Button label="Close" variant="ghost" onPress={desk.close} />
      </Stack>
    </Sheet>
  );
}

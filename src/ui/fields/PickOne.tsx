import { useState } from 'react';

import { useLoad } from '@/core/data/useLoad';

import { Button } from '../Button';
import { Card } from '../Card';
import { ListRow } from '../lists/ListRow';
import { Notice } from '../Notice';
import { Row } from '../Row';
import { Stack } from '../Stack';
import { Text } from '../Text';
import { useRested } from '../useRested';
import { Input } from './Input';

export interface PickOneProps<Hit extends { id: string }> {
  label: string;
  placeholder?: string;
  /** Given the trimmed text. */
  search: (text: string) => Promise<Hit[]>;
  describe: (hit: Hit) => { title: string; subtitle?: string };
  chosen: Hit | null;
  onChoose: (hit: Hit | null) => void;
  /** Stands above the chosen one. */
  chosenLabel?: string;
  /** The fewest signs worth a search; with 0 there are hits before anything is typed. */
  min?: number;
  /** The most hits shown. */
  max?: number;
  /** The label of a button that searches, in place of searching while typing. */
  button?: string;
  /** Said of a failure without words. */
  fail?: string;
}

/** One record out of many, found by a search. Only hits for the text on show can be chosen. */
export function PickOne<Hit extends { id: string }>(props: PickOneProps<Hit>) {
  const { label, placeholder, search, describe, chosen, onChoose, button, fail } = props;
  const { min = 2, max = 6 } = props;
  const [text, setText] = useState('');
  const wanted = text.trim().length >= min ? text.trim() : null;
  const [asked, setAsked] = useRested(wanted, min ? null : '', !button);
  const { data, error, loading, reload } = useLoad(asked, () => search(asked ?? ''), { on: 'open', fail });
  const isCurrent = wanted !== null && asked === wanted;

  const retype = (typed: string) => {
    setText(typed);
    if (chosen) onChoose(null);
  };
  const searchNow = () => (isCurrent ? void reload() : setAsked(wanted));
  const isOpen = wanted !== null && !chosen;
  const isSearching = isCurrent ? loading : !button;
  const hits = isCurrent && !error ? data?.slice(0, max) : undefined;

  return (
    <Stack gap="sm">
      <Input
        {...{ label, placeholder }}
        // Beside a button stands what the hits were found by: "Change" shows them again.
        value={chosen && !button ? describe(chosen).title : text}
        onChangeText={retype}
        onSubmitEditing={searchNow}
        autoCorrect={false}
        returnKeyType="search"
      />
      {!!button && (
        <Button label={button} variant="outline" disabled={wanted === null} loading={isSearching} onPress={searchNow} />
      )}
      {chosen && !!props.chosenLabel && (
        <Text variant="label" muted>
          {props.chosenLabel}
        </Text>
      )}
      {chosen && <Chosen {...describe(chosen)} onChange={() => onChoose(null)} />}
      {isOpen && isCurrent && error && !loading && (
        <Notice tone="danger" text={error.message} button={{ label: 'Try again', onPress: searchNow }} />
      )}
      {isOpen && (isSearching ? !button : hits?.length === 0) && (
        <Text variant="caption" muted aria-live="polite">
          {isSearching ? 'Searching…' : 'No matches'}
        </Text>
      )}
      {isOpen && !!hits?.length && (
        <Stack gap="none">
          {hits.map((hit) => (
            <ListRow key={hit.id} {...describe(hit)} divider showChevron onPress={() => onChoose(hit)} />
          ))}
        </Stack>
      )}
    </Stack>
  );
}

const Chosen = ({ title, subtitle, onChange }: { title: string; subtitle?: string; onChange: () => void }) => (
  <Card tone="primary" elevation="none">
    <Row>
      <Stack grow gap="none" aria-live="polite">
        <Text variant="bodyMedium">{title}</Text>
        {!!subtitle && (
          <Text variant="caption" muted>
            {subtitle}
          </Text>
        )}
      </Stack>
      <Button
        label="Change"
        accessibilityLabel={`Change ${title}`}
        variant="ghost"
        size="sm"
        fullWidth={false}
        onPress={onChange}
      />
    </Row>
  </Card>
);

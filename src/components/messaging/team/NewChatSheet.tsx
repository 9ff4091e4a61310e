import { router } from 'expo-router';
import { useRef, useState } from 'react';

import { messagingApi } from '@/core/api/endpoints/messaging';
import { attemptOf, isAmbiguousApiFailure } from '@/core/api/errors';
import { fieldsOf } from '@/core/base/readers';
import { QUENMARA_CENTRAL_SITE_ID } from '@/core/rules/central/centralHub';
import { firstStr } from '@/core/rules/words';
import { useFacilityId } from '@/core/session/useFacilityId';
import { Button } from '@/ui/Button';
import { Choices } from '@/ui/fields/Choices';
import { Input } from '@/ui/fields/Input';
import { SegmentedTabs } from '@/ui/SegmentedTabs';
import { useAction } from '@/ui/sending/useAction';
import { useDraftFields } from '@/ui/sending/useFields';
import { Sheet } from '@/ui/sheets/Sheet';
import { Stack } from '@/ui/Stack';
import { composerDraft } from '@/ui/Thread';
import { toast } from '@/ui/toast';

import { ColleaguePicker } from './ColleaguePicker';
import { composerOf, conversationHref } from './conversation';
import type { StaffDirectoryEntry } from './directory';
import { useDirectory } from './useDirectory';

const MODES = [
  { value: 'colleague', label: '👥 Facility', title: 'Start Team Chat' },
  { value: 'care_network', label: '🌐 Network', title: 'Care Network & Central Chat' },
  { value: 'cross_facility', label: '🏢 Cross-Site', title: 'New Cross-Facility Request' },
] as const;

export type ChatMode = (typeof MODES)[number]['value'];

export const CROSS_FACILITY_REQUEST_TYPES = [
  { value: 'prescription_transfer', label: '💊 Prescription Transfer' },
  { value: 'partial_rx_remainder', label: '📋 Partial Rx Remainder' },
  { value: 'stock_inquiry', label: '📦 Stock Inquiry' },
  { value: 'lab_split_referral', label: '🧪 Lab Split Referral' },
  { value: 'clinical_coordination', label: '🩺 Clinical Coordination' },
  { value: 'general', label: '🏢 General Inquiry' },
];

const EMPTY_REQUEST = { target: '', subject: '', orderId: '', message: '' };

interface NewChatSheetProps {
  /** None while it is closed. What was typed and chosen stays for the next time. */
  mode?: ChatMode;
  onMode: (mode: ChatMode) => void;
  onClose: () => void;
  onCreated: () => Promise<void>;
}

export function NewChatSheet({ mode, onMode, onClose, onCreated }: NewChatSheetProps) {
  const facilityId = useFacilityId() || QUENMARA_CENTRAL_SITE_ID;
  const directory = useDirectory(mode === 'cross_facility' ? undefined : mode, facilityId);
  const { fields, bind, send } = useDraftFields('facility request', EMPTY_REQUEST);
  const [requestType, setRequestType] = useState('clinical_coordination');
  const { run, busy } = useAction();
  const isSending = busy('request');
  const entry = (name: keyof typeof EMPTY_REQUEST) => ({ ...bind(name), editable: !isSending });
  // Whom the person waits for: a late answer about somebody else opens nothing.
  const wanted = useRef<string>(undefined);

  const startChat = (colleague: StaffDirectoryEntry) => {
    wanted.current = colleague.id;
    return run(`chat ${colleague.id}`, () => createChat(colleague, facilityId), {
      about: colleague.name,
      fail: 'Failed to create conversation',
      say: toast.info,
      isCurrent: () => wanted.current === colleague.id,
      then: onClose,
      open: openConversation,
      refresh: onCreated,
    });
  };
  const close = () => {
    wanted.current = undefined;
    onClose();
  };
  const change = (to: ChatMode) => {
    wanted.current = undefined;
    onMode(to);
  };

  const sendRequest = () =>
    run('request', () => send(() => createRequest(fields, requestType)), {
      check: () =>
        !fields.target.trim()
          ? 'Please enter a target partner facility identifier'
          : !fields.subject.trim() && 'Please enter a request subject',
      ok: ({ fault }) => ({
        message: fault
          ? `Request created, but its first message ${fault}`
          : 'Cross-facility request initiated successfully',
      }),
      fail: 'Failed to create cross-facility request',
      say: toast.info,
      then: onClose,
      open: ({ id }) => openConversation(id),
      refresh: onCreated,
    });

  if (!mode) return null;
  return (
    <Sheet visible locked={isSending} onClose={close} title={MODES.find(({ value }) => value === mode)?.title}>
      <Stack>
        <SegmentedTabs options={MODES} value={mode} onChange={change} />
        {mode === 'cross_facility' ? (
          <>
            <Input
              label="Target Partner Facility ID"
              placeholder="e.g. general-hospital-abuja"
              autoCapitalize="none"
              {...entry('target')}
            />
            <Choices
              label="Request Category"
              options={CROSS_FACILITY_REQUEST_TYPES}
              value={requestType}
              onChange={setRequestType}
            />
            <Input label="Subject" placeholder="Summary of request..." {...entry('subject')} />
            <Input
              label="Linked Order / Rx ID (optional)"
              placeholder="e.g. rx_84920481"
              autoCapitalize="none"
              {...entry('orderId')}
            />
            <Input
              label="Initial Message / Clinical Context"
              placeholder="Describe details, dosage, patient transfer specifics..."
              multiline
              {...entry('message')}
            />
            <Button
              label="Send Cross-Facility Request"
              loading={isSending}
              disabled={!fields.target.trim() || !fields.subject.trim()}
              onPress={sendRequest}
            />
          </>
        ) : (
          <ColleaguePicker directory={directory} isStarting={(id) => busy(`chat ${id}`)} onPick={startChat} />
        )}
      </Stack>
    </Sheet>
  );
}

const openConversation = (id?: string) => id && router.push(conversationHref(id));

async function createChat({ id, facilityId, shared }: StaffDirectoryEntry, ownFacilityId: string) {
  const chat = { type: 'team' as const, participantIds: [id], facilityId: facilityId ?? ownFacilityId, ...shared };
  return idOf(await messagingApi.createConversation(chat));
}

interface CreatedRequest {
  id?: string;
  /** What became of its first message, where that failed: the request stands without it. */
  fault?: string;
}

async function createRequest(fields: typeof EMPTY_REQUEST, requestType: string): Promise<CreatedRequest> {
  const { target, subject, orderId, message } = fields;
  const request = {
    type: 'inter_facility' as const,
    targetFacilityId: target.trim().toLowerCase(),
    requestType,
    subject: subject.trim(),
    linkedOrder: orderId.trim() ? { type: 'order', id: orderId.trim() } : undefined,
  };
  const id = idOf(await messagingApi.createConversation(request));
  if (!message.trim()) return { id };
  if (!id) return { fault: 'was not sent' };
  // It belongs to this request, and to no other that is made next.
  const draft = composerDraft(composerOf(id));
  try {
    await messagingApi.sendMessage(id, message.trim());
    return { id };
  } catch (failure) {
    draft.setState(message);
    // Sent from there, however late, it is the same message to the server.
    attemptOf(failure)?.keep();
    const fate = isAmbiguousApiFailure(failure) ? 'may not have arrived' : 'was not sent';
    return { id, fault: `${fate}: it waits in the conversation` };
  }
}

const idOf = (answer: unknown): string | undefined =>
  firstStr(fieldsOf(answer).conversationId, fieldsOf(fieldsOf(answer).data).conversationId);

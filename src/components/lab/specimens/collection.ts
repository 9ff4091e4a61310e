import { laboratoryApi, type SpecimenCollection } from '@/core/api/endpoints/laboratory';
import { syncQueue } from '@/core/api/syncQueue';
import { hasStatus } from '@/core/api/errors';
import { fieldsOf } from '@/core/base/readers';
import { labOfflineLeaseStorage } from '@/core/data/labOfflineLease';
import { isRedraw, type LabOrder, readLabOrders } from '@/core/rules/lab/labOrder';
import { buildOfflineSpecimenQueueAction, formatPrinterlessTubeCode } from '@/core/rules/lab/specimens';
import { firstStr } from '@/core/rules/words';

import { containerOf } from './containers';
import { toDraw } from './toDraw';
import { isRefusedTube } from './useLabelledTubes';

/** What the person says of a tube; the photo is a data URL. */
export type TubeForm = Record<'container' | 'sticker' | 'pin' | 'reason' | 'photo', string>;

export interface Allocation {
  code: string;
  accession?: string;
  checkPair?: string;
}

/** Has the server issue the tube's code. */
export async function allocateTubeCode(labId: string, order: LabOrder, form: TubeForm): Promise<Allocation> {
  try {
    return await allocate(labId, order, form);
  } catch (failure) {
    const paid = hasStatus(failure, 409) && (await paidSince(labId, order));
    if (!paid) throw failure;
    return allocate(labId, paid, form);
  }
}

/** The order with the version that a receipt has given it, where the list has yet to read that and nothing else is new. */
async function paidSince(labId: string, order: LabOrder): Promise<LabOrder | undefined> {
  const orders = readLabOrders(await laboratoryApi.getOrders(labId).catch(() => []));
  const listed = orders.find(({ id }) => id === order.id);
  const latest = listed && toDraw(order, listed);
  return latest?.entityVersion === order.entityVersion ? undefined : latest;
}

async function allocate(labId: string, order: LabOrder, form: TubeForm): Promise<Allocation> {
  const specimen = await collectionOf(labId, order, form);
  const statOverrideReason = specimen.statOverridePin && form.reason.trim();
  const answer = fieldsOf(await laboratoryApi.collectSpecimen(order.id, { ...specimen, statOverrideReason }));
  const code = formatPrinterlessTubeCode(firstStr(answer.handwrittenCode, answer.specimenNumber));
  if (!code) throw new Error('No tube code came back. Look at the order before you draw or label anything.');
  return {
    code,
    accession: firstStr(answer.specimenNumber),
    checkPair: firstStr(answer.checkPair),
  };
}

/**
 * Marks a leased code as used, which comes before queueing: it is on the tube by now, and an app that is killed in
 * between must not offer it for the next patient. False when it is no longer free.
 */
export async function takeLeasedCode(labId: string, code: string): Promise<boolean> {
  const free = labOfflineLeaseStorage.remainingCodes(await labOfflineLeaseStorage.getLease(labId));
  return free.includes(code) && (await labOfflineLeaseStorage.consumeLeasedCode(labId, code)) !== null;
}

export async function queueCollection(labId: string, order: LabOrder, form: TubeForm, code: string): Promise<void> {
  // What was put right since must not go out once more as it was refused.
  const owner = syncQueue.getState().actions.find(isRefusedTube(code))?.ownerUserId;
  if (owner) await syncQueue.removeOwned(owner, isRefusedTube(code));
  await syncQueue.enqueue(
    buildOfflineSpecimenQueueAction(order.id, {
      ...(await collectionOf(labId, order, form)),
      statOverrideReason: form.reason.trim(),
      offlineLeasedCode: code,
      patientName: order.patientName,
      checkPair: order.checkPair,
    }),
  );
}

const collectionOf = async (labId: string, order: LabOrder, form: TubeForm): Promise<SpecimenCollection> => ({
  specimenKey: isRedraw(order) ? 'redraw_1' : 'primary',
  collectionType: containerOf(form.container)?.collectionType ?? '',
  containerSuffix: form.container,
  deviceId: await labOfflineLeaseStorage.getOrCreateDeviceTag(labId),
  externalStickerCode: form.sticker.trim() || undefined,
  tubePhotoUrl: form.photo || undefined,
  tubePhotoDataUrl: form.photo || undefined,
  statOverridePin: form.pin.trim() || undefined,
  expectedVersion: order.entityVersion,
});

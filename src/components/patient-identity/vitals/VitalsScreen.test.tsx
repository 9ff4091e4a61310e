import { act, fireEvent, screen, waitFor, within } from '@testing-library/react-native';

import { syncQueue } from '@/core/api/syncQueue';
import { bleSensorManager } from '@/core/ble/BleSensorManager';
import { useAuthStore } from '@/core/session/authStore';
import { bluetoothControls as radio } from '@/platform/bluetooth.web';

import { Refusal } from '../../../../dev/server/api';
import { openScreen, pass, press, type, valueOf } from '../../../../dev/test/app';

const ADMISSION = 'POST /hospitals/fac-1/admissions/:id/vitals';
const RESIDENT = 'POST /care-homes/fac-7/residents/:id/vitals';

async function openAdmission(id: string) {
  fireEvent.changeText(await screen.findByLabelText('Admission ID'), id);
  await press('Enter vitals');
}

async function openResident(name: string) {
  const [group] = await screen.findAllByLabelText(name);
  await act(async () => group && fireEvent.press(within(group).getByRole('button', { name: 'Record' })));
}

async function dismissSheet() {
  await press('Close');
  await waitFor(() => expect(screen.queryByText('Save vitals')).toBeNull());
}

it('refuses an empty or unreadable record, and queues a comma as a decimal point', async () => {
  const server = await openScreen('/vitals', { as: 'nurse' });
  await openAdmission(' adm-1 ');
  type('Notes (optional)', 'Asleep');
  await press('Save vitals');
  await screen.findByText('Enter at least one vital');

  type('Temperature', '39,6');
  type('Heart rate', '7o');
  expect(screen.getAllByText('CRITICAL')).not.toHaveLength(0);
  await press('Save vitals');
  await screen.findByText('Heart rate must be a number');

  type('Heart rate', '');
  type('BP systolic', '120');
  await press('Pain 0');
  await press('Save vitals');
  await screen.findByText('Saved — will sync');
  await waitFor(() => expect(server.requests(ADMISSION)).toHaveLength(1));
  expect(server.requests(ADMISSION)[0]?.body).toEqual({
    temperature: 39.6,
    bloodPressure: '120/',
    painScore: 0,
    notes: 'Asleep',
    idempotencyKey: expect.any(String),
  });
  expect(valueOf('Admission ID')).toBe('');
});

it('names the pain score, too, where only words are left of what was measured', async () => {
  const server = await openScreen('/vitals', { as: 'nurse' });
  server.answer(ADMISSION, new Refusal(409, 'The stay has ended', 'CONFLICT'));
  await openAdmission('adm-1');
  await press('Pain 4');
  await press('Save vitals');
  await waitFor(() => expect(syncQueue.getState().actions[0]?.lastError).toMatch(/Pain 4$/));
});

it("keeps a resident's values through a failure and a closed sheet, and none for the next", async () => {
  const server = await openScreen('/vitals', { as: 'caregiver' });
  server.answer(RESIDENT, new Refusal(422, 'Try later'));
  await openResident('Comfort Etim');
  type('Blood pressure', ' 150 ');
  await press('Insert slash separator between systolic and diastolic');
  await press('Save vitals');
  await screen.findByText('Try later');
  await dismissSheet();
  await openResident('Comfort Etim');
  // On the sheet, too, and not only in the list behind it.
  expect(screen.getAllByText('Comfort Etim', { includeHiddenElements: true })).toHaveLength(2);
  expect(valueOf('Blood pressure')).toBe('150/');

  await dismissSheet();
  await openResident('Josiah Ogbonna');
  expect(valueOf('Blood pressure')).toBe('');
  server.answer(RESIDENT, {});
  type('Weight', '61.5');
  await press('Save vitals');
  await screen.findByText('Vitals saved for Josiah Ogbonna');
  expect(server.requests(RESIDENT).map(({ body }) => body)).toEqual([{ bloodPressure: '150/' }, { weight: 61.5 }]);
});

it('says when a reading was taken that is sent again much later', async () => {
  const server = await openScreen('/vitals', { as: 'caregiver' });
  await openResident('Comfort Etim');
  type('Blood pressure', '180/100');
  server.isAway = true;
  await press('Save vitals');
  await pass(900);
  server.isAway = false;
  await press('Send');
  await screen.findByText('Vitals saved for Comfort Etim');
  expect(server.requests(RESIDENT)[0]?.body).toEqual({
    bloodPressure: '180/100',
    notes: expect.stringMatching(/^Taken on .* at \d\d:\d\d\.$/),
  });
});

it('is the same reading when it is sent again, however late, and an equal one is another', async () => {
  const server = await openScreen('/vitals', { as: 'caregiver' });
  await openResident('Comfort Etim');
  const mend = server.lose(RESIDENT);
  type('Blood pressure', '180/100');
  await press('Save vitals');
  await pass(900);
  mend();
  type('Blood pressure', '180/100');
  await press('Save vitals');
  await screen.findByText('Vitals saved for Comfort Etim');
  await openResident('Comfort Etim');
  await press('Send');
  await pass(1);
  const [first, second, again] = server.requests(RESIDENT).map(({ headers }) => headers['idempotency-key']);
  expect(again).toBe(first);
  expect(second).not.toBe(first);
});

it('stays open while it sends, and keeps for later what is typed meanwhile', async () => {
  const server = await openScreen('/vitals', { as: 'caregiver' });
  await openResident('Comfort Etim');
  type('Blood pressure', '150/95');
  const letGo = server.hold(RESIDENT);
  await press('Save vitals');
  await press('Close');
  await pass(1);
  type('Weight', '61.5');
  await act(async () => letGo());
  await screen.findByText('Vitals saved for Comfort Etim');
  await openResident('Comfort Etim');
  expect([valueOf('Blood pressure'), valueOf('Weight')]).toEqual(['', '61.5']);
});

describe('from a sensor', () => {
  const PACKET = [0x04, 128, 0, 84, 0, 99, 0, 66, 0];

  async function findSensors(isReal: boolean) {
    Object.assign(radio, { isPresent: isReal, nearby: [1, 2].map(() => ({ id: 'cuff', name: 'Ward BP' })) });
    bleSensorManager.enableSimulationMode(false);
    const server = await openScreen('/vitals', { as: 'nurse' });
    act(() => useAuthStore.setState({ isSandbox: !isReal }));
    await openAdmission('adm-1');
    await press('⚡ Auto-Fill via BLE Sensor');
    await press('🔍 Scan for Bluetooth Sensors');
    const sensors = await screen.findAllByRole('button', { name: 'Pair & Read' });
    expect(sensors).toHaveLength(isReal ? 1 : 3);
    return { server, sensors };
  }

  async function startReading(isReal: boolean) {
    const { server, sensors } = await findSensors(isReal);
    await act(async () => sensors[0] && fireEvent.press(sensors[0]));
    return server;
  }

  it('stamps a real reading beside typed values', async () => {
    const server = await startReading(true);
    await act(async () => radio.send('cuff', PACKET));
    await screen.findByText('✓ Auto-filled Ward BP (bp cuff) with hardware verification!');
    type('Resp. rate', '18');
    await press('Save vitals');
    await waitFor(() => expect(server.requests(ADMISSION)).toHaveLength(1));
    expect(server.requests(ADMISSION)[0]?.body).toMatchObject({
      bloodPressure: '128/84',
      heartRate: 66,
      hardwareVerified: true,
      source: 'ble_kiosk_verified',
    });
  });

  it('drops the stamp when a measured value is typed over', async () => {
    await startReading(true);
    await act(async () => radio.send('cuff', PACKET));
    await screen.findByText('✓ BLE Verified');
    type('BP systolic', '118');
    expect(screen.queryByText('✓ BLE Verified')).toBeNull();
  });

  it('keeps a reading begun for one admission from the next', async () => {
    const server = await startReading(true);
    await dismissSheet();
    await openAdmission('adm-2');
    await act(async () => radio.send('cuff', PACKET));
    await waitFor(() => expect(server.requests('POST /care-stations/ble-token')).toHaveLength(1));
    await act(() => jest.advanceTimersByTimeAsync(100));
    expect([valueOf('BP systolic'), screen.queryByText(/Auto-filled/)]).toEqual(['', null]);
  });

  it('keeps a reading begun before a save out of the next record', async () => {
    const server = await startReading(true);
    type('BP systolic', '120');
    await press('Save vitals');
    await screen.findByText('Saved — will sync');
    await openAdmission('adm-1');
    await act(async () => radio.send('cuff', PACKET));
    await waitFor(() => expect(server.requests('POST /care-stations/ble-token')).toHaveLength(1));
    await pass(0.1);
    expect([valueOf('BP systolic'), !!screen.queryByText(/BLE Verified|Auto-filled/)]).toEqual(['', false]);
  });

  it("takes what was measured since the sheet was opened, by a slow clock too, and nothing of the last patient's", async () => {
    const measured = (systolic: number, secondsSlow = 0) => {
      const moment = new Date(Date.now() - secondsSlow * 1000);
      const year = moment.getFullYear();
      const time = [
        moment.getMonth() + 1,
        moment.getDate(),
        moment.getHours(),
        moment.getMinutes(),
        moment.getSeconds(),
      ];
      return [2, systolic, 0, 84, 0, 99, 0, year % 256, year >> 8, ...time];
    };
    const read = async (...stored: number[][]) => {
      await press('Pair & Read');
      await act(async () => stored.forEach((packet) => radio.send('cuff', packet)));
      await pass(2);
      return valueOf('BP systolic');
    };
    await findSensors(true);
    const theirs = measured(180);
    await pass(5);
    type('BP systolic', '180');
    await press('Save vitals');
    await screen.findByText('Saved — will sync');

    await openAdmission('adm-2');
    await press('⚡ Auto-Fill via BLE Sensor');
    await press('🔍 Scan for Bluetooth Sensors');
    expect(await read(theirs)).toBe('');
    await pass(40);
    const own = measured(121, 30);
    await pass(5);
    await dismissSheet();
    await openAdmission('adm-2');
    await press('🔍 Scan for Bluetooth Sensors');
    expect(await read(theirs, own)).toBe('121');
  });

  it('asks no token for a simulated one in the sandbox, and has none for a live chart', async () => {
    const server = await startReading(false);
    await waitFor(() => expect(valueOf('BP systolic')).toBe('122'));
    expect(server.requests('POST /care-stations/ble-token')).toEqual([]);
    act(() => useAuthStore.setState({ isSandbox: false }));
    await screen.findByText('This device has no Bluetooth. Type the values in.');
    await pass(6);
    expect(screen.getByRole('button', { name: '🔍 Scan for Bluetooth Sensors' })).toBeDisabled();
    expect(screen.queryByText(/Mode: /)).toBeNull();
  });
});

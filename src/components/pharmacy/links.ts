import { router } from 'expo-router';

export const openPrescription = (id: string): void => router.push({ pathname: '/prescription/[id]', params: { id } });

export const openDelivery = (id: string): void => router.push({ pathname: '/delivery/[id]', params: { id } });

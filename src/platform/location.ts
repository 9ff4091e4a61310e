export interface Fix {
  lat: number;
  lng: number;
}

export interface WatchOptions {
  /** In milliseconds. */
  interval: number;
  meters: number;
}

/** Where the device is, only while the app is in front. A call fails where there is no such service. */
export const location = {
  /** Asks, if need be. */
  mayLocate: async (): Promise<boolean> => (await (await service()).requestForegroundPermissionsAsync()).granted,
  current: async (): Promise<Fix> => {
    const { getCurrentPositionAsync, Accuracy } = await service();
    return fixOf(await getCurrentPositionAsync({ accuracy: Accuracy.Balanced }));
  },
  /** Gives the way to end it. */
  watch: async ({ interval, meters }: WatchOptions, tell: (fix: Fix) => void): Promise<() => void> => {
    const { watchPositionAsync, Accuracy } = await service();
    const options = { accuracy: Accuracy.Balanced, timeInterval: interval, distanceInterval: meters };
    const watch = await watchPositionAsync(options, (position) => tell(fixOf(position)));
    return () => watch.remove();
  },
};

const service = () => import('expo-location');

const fixOf = ({ coords }: { coords: { latitude: number; longitude: number } }): Fix => ({
  lat: coords.latitude,
  lng: coords.longitude,
});

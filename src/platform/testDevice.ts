const device: Record<string, object | undefined> = Reflect.get(globalThis, 'device') ?? {};
Object.assign(globalThis, { device });

/**
 * Lets a test in the browser play the device: a browser twin's controls become `device.<name>`. What a test has set
 * there before the app began stays.
 */
export const controllable = <Controls extends object>(name: string, controls: Controls): Controls => {
  const all = Object.assign(controls, device[name]);
  device[name] = all;
  return all;
};

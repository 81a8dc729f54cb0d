type Parameters = Record<string, unknown>;
export type RemoteValue = {
  asString(): string;
  asBoolean(): boolean;
  asNumber(): number;
  getSource(): 'remote' | 'default' | 'static';
};

/** Installation id, remote configuration and analytics. */
export type Firebase = {
  /** Returns the id of this installation, or an empty text in browsers. */
  getInstallationId(): Promise<string>;
  setConfigSettings(settings: { minimumFetchIntervalMillis: number }): Promise<void>;
  /** Fetches the remote configuration. Returns true if it has changed. */
  fetchAndActivate(): Promise<boolean>;
  getValue(key: string): RemoteValue;
  logEvent(name: string, parameters?: Parameters): Promise<void>;
  logScreenView(parameters: { screen_class: string; screen_name: string }): Promise<void>;
  setUserProperty(name: string, value: string | null): Promise<void>;
};

const notSet: RemoteValue = {
  asString: () => '',
  asBoolean: () => false,
  asNumber: () => 0,
  getSource: () => 'static',
};

export const firebase: Firebase = {
  getInstallationId: async () => '',
  setConfigSettings: async () => undefined,
  fetchAndActivate: async () => false,
  getValue: () => notSet,
  logEvent: async () => undefined,
  logScreenView: async () => undefined,
  setUserProperty: async () => undefined,
};

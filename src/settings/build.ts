import Constants from 'expo-constants';

const { version = '1.0.0', extra } = Constants.expoConfig ?? {};

export const VERSION = version;

/** Whoever builds the app says where its pages are. */
export const PRIVACY_URL = `https://${extra?.webHost ?? 'ombri.app'}/privacy`;

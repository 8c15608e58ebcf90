import settings from './release.json';

// The local cloud takes its host names from the same settings as the app, so this is imported before it.
Object.assign(process.env, settings);

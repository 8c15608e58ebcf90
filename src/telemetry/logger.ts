import { getErrorStatusCode } from 'src/foundation/appUtils';
import { packageManifest } from 'src/foundation/settings';
import { device } from 'src/platform/device';
import { postAnalyticsError } from './collector';
import { session } from './session';
import { type LogPayload, TelemetryClient } from './telemetryClient';
import { propertiesOf, toText } from './toText';

export const LogLevel = {
  Error: 'Error',
  Warning: 'Warning',
  Info: 'Info',
  Debug: 'Debug',
} as const;

type Event = { statusCode?: number; [member: string]: unknown };

/**
 * Sends remote log records, fire-and-forget. Never throws. Drops records before sign-in, when they can't be
 * signed.
 */
export class LoggerClient {
  private static loggerClient: LoggerClient | undefined;

  private readonly telemetryClient = new TelemetryClient();

  /** Created on first use, with the feature flags of that moment. */
  static getLoggerClient(): LoggerClient {
    LoggerClient.loggerClient ??= new LoggerClient();
    return LoggerClient.loggerClient;
  }

  async debug(msg: string): Promise<void> {
    await this.write({ msg, logLevel: LogLevel.Debug });
  }

  async info(msg: string): Promise<void> {
    await this.write({ msg, logLevel: LogLevel.Info });
  }

  async warn(msg: string, event?: Event): Promise<void> {
    await this.write({ msg, logLevel: LogLevel.Warning, ...(event && eventFields(event)) });
  }

  /** With `enableSendErrorToAnalytics`, a key session's errors go to analytics instead, except for PHX users. */
  async error(msg: string, errorObject?: unknown, requestUrl?: string): Promise<void> {
    const toAnalytics = this.telemetryClient.enableSendErrorToAnalytics && session.getKeySession();
    // The error may be a `Response`, whose `status` is not an own property.
    const details = errorObject
      ? { ...eventFields(propertiesOf(errorObject)), statusCode: getErrorStatusCode(errorObject) }
      : {};
    await this.write({ msg, logLevel: LogLevel.Error, requestUrl, ...details }, async (record) => {
      const claims = await session.fetchTokenDetails();
      if (!toAnalytics || claims?.issuer_region === 'PHX') return this.log(record);
      const location = msg.split(' ').at(-1) as string;
      return postAnalyticsError(errorObject as object | undefined, location, record);
    });
  }

  async getBaseLogPayload(): Promise<LogPayload> {
    const claims = await session.fetchTokenDetails();
    if (!claims) throw new Error('Nobody is signed in.');
    const { tenant, tenant_name } = claims;
    return {
      sessionId: await TelemetryClient.getSessionId(),
      ts: Date.now(),
      msg: '',
      logLevel: '',
      event: '',
      origin: `KYR_Mobile_App_${this.telemetryClient.env.enableLogging?.toLowerCase()}`,
      tenantName: tenant_name,
      operateTenantId: tenant,
      operateTenantName: tenant_name,
      environment: await device.model().catch((error) => {
        console.log(error);
        return undefined;
      }),
      statusCode: undefined,
      requestUrl: '',
    };
  }

  /** Adds the app's version to the record's event and posts it. */
  log(record: LogPayload | undefined): void {
    if (!record?.msg) return;
    const event = { ...(record.event && JSON.parse(record.event)), version: packageManifest.version };
    this.telemetryClient.postLog({ ...record, event: JSON.stringify(event) });
  }

  private async write(
    fields: Partial<LogPayload>,
    send: (record: LogPayload) => unknown = (record) => this.log(record),
  ): Promise<void> {
    try {
      await send({ ...(await this.getBaseLogPayload()), ...fields });
    } catch {
      // Without a session there is nothing to sign with.
    }
  }
}

/** The `event` and `statusCode` fields of a log record. */
function eventFields(event: Event): Partial<LogPayload> {
  try {
    return { event: toText(event), statusCode: getErrorStatusCode(event) };
  } catch (error) {
    console.log(error);
    return {};
  }
}

type Properties = Record<string, unknown>;

/** Debug records for the tenancies and users that the feature flags list; silent for everyone else. */
export class UserInfoBasedLoggerClient {
  private static instance: UserInfoBasedLoggerClient | undefined;

  private enableExtraLogging = false;
  private readonly tenantKyridsWithExtraLogging: Set<string>;
  private readonly userKyridsWithExtraLogging: Set<string>;

  private constructor(tenantKyrids: string[] = [], userKyrids: string[] = []) {
    this.tenantKyridsWithExtraLogging = new Set(tenantKyrids);
    this.userKyridsWithExtraLogging = new Set(userKyrids);
  }

  /** Only the first call's lists are used. */
  static getInstance(tenantKyrids?: string[], userKyrids?: string[]): UserInfoBasedLoggerClient {
    UserInfoBasedLoggerClient.instance ??= new UserInfoBasedLoggerClient(tenantKyrids, userKyrids);
    return UserInfoBasedLoggerClient.instance;
  }

  /** Turns extra logging on for a listed tenancy or user. Only `clearUserInfo` turns it off. */
  updateUserInfo(tenantKyrid?: string, userKyrid?: string): void {
    if (
      this.tenantKyridsWithExtraLogging.has(tenantKyrid ?? '') ||
      this.userKyridsWithExtraLogging.has(userKyrid ?? '')
    ) {
      this.enableExtraLogging = true;
    }
  }

  clearUserInfo(): void {
    this.enableExtraLogging = false;
  }

  /** Pass a function for a message that is expensive to build; it is called only when extra logging is on. */
  log(message: string | (() => string)): void {
    if (!this.enableExtraLogging) return;
    LoggerClient.getLoggerClient().debug(typeof message === 'string' ? message : message());
  }

  /** Logs which of a component's props and state values have changed. */
  logUpdate(
    component: string,
    previousProps: object,
    previousState: object,
    props: object,
    state: object,
  ): void {
    if (!this.enableExtraLogging) return;
    const changedProps = describeChanges(previousProps as Properties, props as Properties);
    const changedState = describeChanges(previousState as Properties, state as Properties);
    const text =
      (changedProps && `Props : ${changedProps} ; `) + (changedState && `State : ${changedState} ;`);
    if (text) this.log(`${component} updated with ${text}`);
  }
}

function describeChanges(before: Properties, now: Properties): string {
  const changed = Object.entries(now ?? {}).filter(([name, value]) => value !== before?.[name]);
  if (!changed.length) return '';
  try {
    return toText(Object.fromEntries(changed));
  } catch {
    // A circular value can't be serialized, so log only the names.
    return toText(changed.map(([name]) => name));
  }
}

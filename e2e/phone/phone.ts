import type { Cloud } from 'local-cloud/cloud';
import { type Build, bundlePath, compile, watchModules } from './bundle';
import { Engine } from './engine';
import { type Disk, installNative, type Native } from './native';
import type { OS } from './native/module';
import type { ClockOffsets } from './native/timers';
import type { View } from './native/views';
import {
  describe,
  inFront,
  isDisabled,
  isModal,
  isText,
  matches,
  type Name,
  nameOf,
  roleOf,
  textOf,
} from './screen';

/** Where a build with a gateway believes that it came from. Nothing listens there. */
const METRO_ORIGIN = 'http://localhost:8081';
const TIMEOUT_MS = 20_000;
const POLL_MS = 10;

/** One run of the app, and what a customer does with it. Every step waits until what it needs is in front. */
export class Phone {
  private readonly engine = new Engine();
  readonly native: Native;
  /** The source files of the modules that have run so far. */
  readonly evaluatedFiles: () => string[];
  private readonly bundle: string;

  constructor(
    readonly os: OS,
    readonly cloud: Cloud,
    readonly disk: Disk,
    readonly build: Build,
    readonly clock: ClockOffsets = { date: 0, uptime: 0 },
  ) {
    this.bundle = bundlePath(build, os);
    this.native = installNative(
      this.engine,
      os,
      cloud,
      disk,
      clock,
      build === 'phones' ? METRO_ORIGIN : undefined,
    );
    this.evaluatedFiles = watchModules(this.engine, this.bundle);
  }

  start(): void {
    this.engine.run(compile(this.bundle));
    this.native.system.startApp();
  }

  stop(): void {
    this.engine.isRunning = false;
    this.native.timers.cancelAll();
  }

  /** Throws after an uncaught error, or a request that the local cloud has no route for. */
  assertHealthy(): void {
    const unrouted = this.cloud.unrouted.map(({ method, url }) => `No route for ${method} ${url}`);
    const problems = [...new Set([...this.engine.errors, ...unrouted])];
    if (problems.length) throw new Error(problems.join('\n\n'));
  }

  async waitFor<T>(what: string, look: () => T | undefined | false): Promise<T> {
    const deadline = Date.now() + TIMEOUT_MS;
    while (Date.now() < deadline) {
      this.assertHealthy();
      const found = look();
      if (found) return found;
      await new Promise((resolve) => setTimeout(resolve, POLL_MS));
    }
    const log = this.native.system.log.join('\n');
    throw new Error(`Timed out waiting for ${what}.\n\nIn front:\n${describe(this.views())}\n\nLog:\n${log}`);
  }

  /** `waitFor` with time that passes quickly for the phone and the cloud. */
  async waitLongFor<T>(what: string, look: () => T | undefined | false): Promise<T> {
    return this.waitFor(what, () => {
      this.letTimePass(500);
      return look();
    });
  }

  private views(): View[] {
    return inFront(this.native.views);
  }

  query(role: string, name: Name = /^/): View | undefined {
    let found = this.views().filter((view) => roleOf(view) === role && matches(nameOf(view), name));
    if (found.length > 1) found = found.filter((view) => !isDisabled(view));
    if (found.length > 1) throw new Error(`Several controls match ${role} ${name}:\n${describe(found)}`);
    return found[0];
  }

  find(role: string, name?: Name): Promise<View> {
    return this.waitFor(`${role} ${name ?? ''}`, () => this.query(role, name));
  }

  shows(text: Name): boolean {
    return this.views().some((view) => isText(view) && matches(textOf(view), text));
  }

  async see(text: Name): Promise<void> {
    await this.waitFor(`the text ${text}`, () => this.shows(text));
  }

  /** Taps until the control takes the touch: it may be disabled, or ignore presses as a dialog opens or closes. */
  async press(name: Name, role = 'button'): Promise<void> {
    await this.waitFor(`${role} ${name} to take a press`, () => {
      const control = this.query(role, name);
      return control && !isDisabled(control) && this.native.views.tap(control);
    });
  }

  /** Replaces the text of the one field in front. */
  async fill(text: string): Promise<void> {
    const field = await this.find('textbox');
    const eventCount = Number(field.props.mostRecentEventCount ?? 0) + 1;
    this.native.views.emit(field, 'topChange', { text, eventCount });
    await this.waitFor(
      'the text to arrive',
      () => this.query('textbox')?.props.mostRecentEventCount === eventCount,
    );
  }

  /** On the web page in front. */
  async followLink(text: string): Promise<void> {
    await this.waitFor(`a web page with the link ${text}`, () =>
      this.views().some((view) => this.native.webViews.followLink(view, text)),
    );
  }

  private refreshControl(): View | undefined {
    return this.views().find(({ type }) => /SwipeRefreshLayout|PullToRefreshView|RefreshControl/.test(type));
  }

  async pullToRefresh(): Promise<void> {
    this.native.views.emit(await this.waitFor('a page to pull', () => this.refreshControl()), 'topRefresh');
  }

  isRefreshing(): boolean {
    return this.refreshControl()?.props.refreshing === true;
  }

  /** Android's back button. An open modal gets the press in place of the app. */
  pressBack(): void {
    if (this.os !== 'android') throw new Error('Only Android has a back button.');
    const [top] = this.views();
    if (top && isModal(top)) this.native.views.emit(top, 'topRequestClose');
    else this.native.system.emit('hardwareBackPress');
  }

  /**
   * Opens another app. Android then halts this one's timers, while answers still reach it; `isFrozen` suspends the whole
   * process, as iOS always does.
   */
  toBackground({ isFrozen = this.os === 'ios' } = {}): void {
    this.native.system.setAppState('background');
    this.native.timers.halt();
    if (isFrozen) this.engine.freeze();
  }

  toForeground(): void {
    this.engine.thaw();
    this.native.system.setAppState('active');
    this.native.timers.resume();
  }

  /** For the phone and the cloud alike. */
  letTimePass(milliseconds: number, { isAsleep = false } = {}): void {
    this.clock.date += milliseconds;
    this.cloud.clockOffsetMs += milliseconds;
    if (isAsleep) return;
    this.clock.uptime += milliseconds;
    this.native.timers.advance(milliseconds);
  }

  /** Sets the phone's clock forward, or back if negative. Neither the cloud nor `performance.now()` notices. */
  setClock(milliseconds: number): void {
    this.clock.date += milliseconds;
  }
}

import ExpoModulesCore

/**
 iOS halts an app seconds after its user has left or locked the phone, and whatever it was sending fails.
 This asks for more time, so that what was pressed last still reaches the service.
 */
public class TimeToFinish: ExpoAppDelegateSubscriber {
  private var task = UIBackgroundTaskIdentifier.invalid

  public func applicationDidEnterBackground(_ application: UIApplication) {
    giveBack()
    task = application.beginBackgroundTask { self.giveBack() }
    perform(#selector(giveBack), with: nil, afterDelay: 20)
  }

  public func applicationWillEnterForeground(_ application: UIApplication) {
    giveBack()
  }

  /** iOS grants some 30 s, and ends an app that hasn't given them back by then. */
  @objc private func giveBack() {
    NSObject.cancelPreviousPerformRequests(withTarget: self)
    guard task != .invalid else { return }
    UIApplication.shared.endBackgroundTask(task)
    task = .invalid
  }
}

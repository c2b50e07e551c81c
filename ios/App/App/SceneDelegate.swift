import UIKit
import UserNotifications
import Capacitor

class SceneDelegate: UIResponder, UIWindowSceneDelegate {
    var window: UIWindow?
    private var laterNotifications: LaterNotifications?

    func scene(_ scene: UIScene, willConnectTo session: UISceneSession, options connectionOptions: UIScene.ConnectionOptions) {
        guard let windowScene = scene as? UIWindowScene else { return }

        let page = CAPBridgeViewController()
        window = UIWindow(windowScene: windowScene)
        window?.rootViewController = page
        window?.makeKeyAndVisible()

        SceneDelegateProxy.shared.scene(scene, willConnectTo: session, options: connectionOptions)
        if let tap = connectionOptions.notificationResponse { open(tap, in: page) }
    }

    func scene(_ scene: UIScene, openURLContexts URLContexts: Set<UIOpenURLContext>) {
        SceneDelegateProxy.shared.scene(scene, openURLContexts: URLContexts)
    }

    func scene(_ scene: UIScene, continue userActivity: NSUserActivity) {
        SceneDelegateProxy.shared.scene(scene, continue: userActivity)
        // WeChat's plugin listens to this name only.
        NotificationCenter.default.post(name: Notification.Name("capacitorContinueUserActivity"), object: ["userActivity": userActivity])
    }

    /// Opens the page of the notification whose tap has started the app. Capacitor's router starts too late to hear of this tap from
    /// iOS. The push plugin keeps the tap until the page listens.
    private func open(_ tap: UNNotificationResponse, in page: CAPBridgeViewController) {
        // Loads the plugins.
        page.loadViewIfNeeded()
        guard let router = page.bridge?.notificationRouter, let handler = router.pushNotificationHandler else { return }
        router.userNotificationCenter(.current(), didReceive: tap, withCompletionHandler: {})
        laterNotifications = LaterNotifications(handler: handler, opened: tap.notification)
        router.pushNotificationHandler = laterNotifications
    }
}

/// Passes notifications on to the push plugin, except the one that has started the app: if iOS does tell the router of its tap, the
/// page would open twice.
private class LaterNotifications: NSObject, NotificationHandlerProtocol {
    private let handler: NotificationHandlerProtocol
    private let opened: UNNotification

    init(handler: NotificationHandlerProtocol, opened: UNNotification) {
        self.handler = handler
        self.opened = opened
    }

    func willPresent(notification: UNNotification) -> UNNotificationPresentationOptions {
        return handler.willPresent(notification: notification)
    }

    func didReceive(response: UNNotificationResponse) {
        let notification = response.notification
        // A newer notification can have the same identifier.
        if notification.request.identifier == opened.request.identifier && notification.date == opened.date { return }
        handler.didReceive(response: response)
    }
}

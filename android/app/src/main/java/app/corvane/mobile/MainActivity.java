package app.corvane.mobile;

import android.view.KeyEvent;
import com.getcapacitor.BridgeActivity;

public class MainActivity extends BridgeActivity {

    /** The web view would give hardware keys the numbers of a desktop's keyboard, and some none at all. */
    @Override
    public boolean dispatchKeyEvent(KeyEvent event) {
        boolean pressed = event.getAction() == KeyEvent.ACTION_DOWN && event.getRepeatCount() == 0;
        if (bridge != null && pressed && event.getUnicodeChar() == 0) {
            bridge.triggerWindowJSEvent("hardwarekey", "{ \"keyCode\": " + event.getKeyCode() + " }");
        }
        return super.dispatchKeyEvent(event);
    }
}

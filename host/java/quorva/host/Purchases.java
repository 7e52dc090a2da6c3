package quorva.host;

import com.android.client.Kodo;
import java.io.IOException;
import java.io.InputStream;
import java.io.UncheckedIOException;
import java.nio.charset.StandardCharsets;

/** The store. Nobody pays here. */
public final class Purchases {
    private static final int PAID = 0;
    private static final int NOT_PAID = 1;

    private final Host host;

    Purchases(Host host) { this.host = host; }

    /** In JSON, by bill. */
    public String priceList() {
        try (InputStream list = Purchases.class.getResourceAsStream("/prices.json")) {
            return new String(list.readAllBytes(), StandardCharsets.UTF_8);
        } catch (IOException fault) {
            throw new UncheckedIOException(fault);
        }
    }

    /**
     * Takes no second payment while the game has yet to store what the first one has bought, and
     * none that cannot be noted: nobody would get its goods if the game ended now.
     */
    public void pay(int bill) {
        final boolean canPay = host.is("network", "on") && host.is("payResult", "ok");
        if (canPay && host.saved.addUnreportedBill(bill)) {
            reportLater(bill);
        } else {
            host.timeline.in(host.settings.seconds("longDelay"), () -> Kodo.pr(bill, NOT_PAID));
        }
    }

    /** What was paid in earlier runs that ended before the game heard of it. */
    void reportEarlierOnes() { host.saved.unreportedBills().forEach(this::reportLater); }

    private void reportLater(int bill) {
        host.timeline.in(host.settings.seconds("longDelay"), () -> {
            final String number = host.saved.paymentNumber(bill);
            if (number != null) Kodo.pn(bill, number);
            Kodo.pr(bill, PAID);
            // A game that ends before it has stored the goods hears of the bill in its next run, as
            // does one whose host cannot note now that it has.
            Launcher.forgetBehindReport(bill);
        });
    }
}

/*
 * Calls static Java methods from C++ through JNI. Loading the library stores the virtual machine,
 * and each thread then gets its own environment from it, being attached first if necessary. The
 * public calls of `JavaMethod` differ only in the answer type and the JNI function they pass to
 * `run`, which builds the signature, finds the method, converts the arguments and deals with
 * exceptions. Local references live in a frame that ends with `run`, so an answer has to be turned
 * into a C++ value before that.
 */
#include "engine/service/Java.h"

#include <atomic>
#include <vector>

#include "engine/base/Log.h"
#include "engine/base/Utf8.h"
#include "engine/service/JavaMachine.h"

namespace engine {

namespace {

std::atomic<JavaVM*> machine{nullptr};

// Ends a thread's time in the virtual machine together with the thread.
struct Attachment {
    // `attached` is set only for a thread that `javaEnvironment` has attached itself. Threads that
    // Java started are known to the machine already and must not be detached here.
    ~Attachment() {
        if (attached) machine.load()->DetachCurrentThread();
    }
    bool attached = false;
};

// Null when the machine refuses. The JDK writes the environment to a void*, a phone to a JNIEnv*.
template <class Environment>
Environment* attachThread(JavaVM* vm, jint (JavaVM::*attach)(Environment**, void*)) {
    Environment* environment = nullptr;
    (vm->*attach)(&environment, nullptr);
    return environment;
}

// Frees what a call has left in the virtual machine. The main loop runs inside one call from Java
// that does not return, so nothing else would.
class LocalFrame {
public:
    LocalFrame(JNIEnv* environment, size_t size) : environment_(environment) {
        environment_->PushLocalFrame(jint(size));
    }
    // Every local reference made since the push becomes invalid here, the class included.
    ~LocalFrame() { environment_->PopLocalFrame(nullptr); }
    LocalFrame(const LocalFrame&) = delete;
    LocalFrame& operator=(const LocalFrame&) = delete;

private:
    JNIEnv* environment_;
};

constexpr const char* kTextType = "Ljava/lang/String;";

const char* typeOf(const Value& argument) {
    if (argument.isBool()) return "Z";
    // Null has no type of its own and goes as a text, so a method that is to receive it must
    // declare a String there.
    return argument.isInt() ? "I" : kTextType;
}

jvalue toJava(JNIEnv* environment, const Value& argument) {
    // Null matches none of the branches and leaves this empty value, which Java receives as a null
    // reference.
    jvalue result{};
    if (argument.isBool()) {
        result.z = argument.asBool();
    } else if (argument.isInt()) {
        result.i = argument.asInt();
    } else if (argument.isString()) {
        const std::u16string text = toUtf16(argument.asString());
        result.l =
            environment->NewString(reinterpret_cast<const jchar*>(text.data()), jsize(text.size()));
    }
    return result;
}

}  // namespace

JNIEnv* javaEnvironment() {
    JavaVM* const vm = machine;
    if (!vm) return nullptr;

    void* environment = nullptr;
    // An environment belongs to one thread, so it is asked for anew each time instead of being
    // kept. Once attached, a thread gets it straight from `GetEnv`.
    if (vm->GetEnv(&environment, JNI_VERSION_1_6) == JNI_EDETACHED) {
        thread_local Attachment attachment;
        environment = attachThread(vm, &JavaVM::AttachCurrentThread);
        attachment.attached = environment != nullptr;
    }
    return static_cast<JNIEnv*>(environment);
}

std::string fromJava(JNIEnv* environment, jstring text) {
    if (!text) return {};
    // The machine's own UTF-8 functions write emoji in a way that nobody else reads.
    std::u16string units(size_t(environment->GetStringLength(text)), u'\0');
    // Copies the UTF-16 units into our own buffer, so there is nothing to release afterwards. The
    // length counts units: an emoji outside the basic plane takes two.
    environment->GetStringRegion(text, 0, jsize(units.size()),
                                 reinterpret_cast<jchar*>(units.data()));
    return fromUtf16(units);
}

template <class Call>
bool JavaMethod::run(const char* answerType, Arguments arguments, const Call& call) const {
    JNIEnv* const environment = javaEnvironment();
    if (!environment) {
        log(complaint_, file_, line_);
        return false;
    }

    // The class, the answer and the texts among the arguments.
    const LocalFrame frame(environment, arguments.size() + 2);
    // A text, a 3 and a true, asked for a truth, give "(Ljava/lang/String;IZ)Z". Java compares the
    // whole signature, so a different argument type means that the method is not found.
    std::string signature = "(";
    for (const Value& argument : arguments) signature += typeOf(argument);
    signature += std::string(")") + answerType;

    const jclass type = environment->FindClass(classPath_);
    const jmethodID method =
        type ? environment->GetStaticMethodID(type, name_, signature.c_str()) : nullptr;
    if (!method) {
        // A failed look-up leaves an exception pending, and hardly any JNI function may be called
        // until it is cleared.
        environment->ExceptionClear();
        log(complaint_, file_, line_);
        return false;
    }

    std::vector<jvalue> values;
    for (const Value& argument : arguments) values.push_back(toJava(environment, argument));
    call(environment, type, method, values.data());
    if (!environment->ExceptionCheck()) return true;

    log("%s %d: %s has thrown an exception", file_, line_, name_);
    environment->ExceptionDescribe();
    environment->ExceptionClear();
    return false;
}

void JavaMethod::call(Arguments arguments) const {
    run("V", arguments, [](JNIEnv* environment, jclass type, jmethodID method, jvalue* values) {
        environment->CallStaticVoidMethodA(type, method, values);
    });
}

bool JavaMethod::askBool(Arguments arguments) const {
    bool answer = false;
    const auto ask = [&](JNIEnv* environment, jclass type, jmethodID method, jvalue* values) {
        answer = environment->CallStaticBooleanMethodA(type, method, values) != JNI_FALSE;
    };
    // `run` has to come first, because it fills `answer`. After an exception the returned value
    // means nothing, and the failed `run` hides it.
    return run("Z", arguments, ask) && answer;
}

int JavaMethod::askInt(Arguments arguments) const {
    int answer = 0;
    const auto ask = [&](JNIEnv* environment, jclass type, jmethodID method, jvalue* values) {
        answer = environment->CallStaticIntMethodA(type, method, values);
    };
    return run("I", arguments, ask) ? answer : 0;
}

std::string JavaMethod::askText(const std::string& missing, Arguments arguments) const {
    std::string answer = missing;
    run(kTextType, arguments,
        [&](JNIEnv* environment, jclass type, jmethodID method, jvalue* values) {
            const auto text =
                static_cast<jstring>(environment->CallStaticObjectMethodA(type, method, values));
            // With an exception pending the text must not be read; `answer` keeps `missing`, and
            // `run` then logs and clears the exception.
            if (text && !environment->ExceptionCheck()) answer = fromJava(environment, text);
        });
    return answer;
}

}  // namespace engine

// The virtual machine calls it when it loads the library.
extern "C" JNIEXPORT jint JNICALL JNI_OnLoad(JavaVM* loader, void*) {
    // Until this has run, `javaEnvironment` gives null and every call of a `JavaMethod` ends in
    // its complaint.
    engine::machine = loader;
    return JNI_VERSION_1_6;
}

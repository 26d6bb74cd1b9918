"use strict";

const part = id => document.getElementById(id);

// Names come from devices and other people: they are only ever set as text.
function add(parent, tag, text, className = "") {
    const element = document.createElement(tag);
    element.textContent = text;
    element.className = className;
    parent.append(element);
    return element;
}

const valueOf = (record, name) => record.querySelector(`:scope > ${name}`)?.textContent ?? "";

function showGroups(answer) {
    const groups = answer.querySelectorAll("Groups > Group");
    part("groups").replaceChildren();
    for (const group of groups) {
        const section = add(part("groups"), "section", "");
        add(section, "h2", valueOf(group, "Name"));
        const cameras = group.querySelectorAll(":scope > Cameras > Camera");
        if (cameras.length === 0)
            add(section, "p", "No cameras", "faint");
        const list = cameras.length > 0 ? add(section, "ul", "") : null;
        for (const camera of cameras) {
            const item = add(list, "li", valueOf(camera, "Name"));
            if (valueOf(camera, "DeviceCategory") === "-1")
                add(item, "span", "Device missing", "faint");
        }
    }
    if (groups.length === 0)
        add(part("groups"), "p", "There are no groups yet.", "faint");
}

function showLogin(isShown) {
    part("login").hidden = !isShown;
    part("groups").hidden = isShown;
    part("who").hidden = isShown;
}

async function signIn(name, password) {
    const bytes = new TextEncoder().encode(`${name}:${password}`);
    const authorization = "Basic " + btoa(String.fromCharCode(...bytes));
    const answer = await fetch("groups", { headers: { Authorization: authorization } });
    if (answer.status === 401)
        return "Wrong user name or password.";
    if (!answer.ok)
        return "The client does not answer. Try again later.";
    showGroups(new DOMParser().parseFromString(await answer.text(), "application/xml"));
    part("name").textContent = name;
    showLogin(false);
    return "";
}

part("login").addEventListener("submit", async event => {
    event.preventDefault();
    const button = event.target.querySelector("button");
    button.disabled = true;
    try {
        part("message").textContent = await signIn(part("user").value, part("password").value);
    } catch {
        part("message").textContent = "The server does not answer. Try again later.";
    }
    button.disabled = false;
    part("password").value = "";
    part("password").focus();
});

part("leave").addEventListener("click", () => {
    part("groups").replaceChildren();
    showLogin(true);
    part("user").focus();
});
